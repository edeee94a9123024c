/*
 * Answers addresses of outside services with small HTML pages, a script and a download, so that
 * links leading there arrive somewhere. The handlers share nothing but the platform of the
 * request. Two of them use it: the meeting looks up its conference, and a sent booking form
 * reports to the onboarding through `finish`. The booking page writes the school into its form's
 * action, and the POST reads it from there.
 */
import { Hono } from 'hono'
import { html } from 'hono/html'
import { fieldsOf, type Sandbox } from '../requests.ts'
import { document, table } from '../document.ts'
import { conferencesOf } from '../records/conference.ts'
import { finish } from '../records/onboarding.ts'

/** Pages of others that the application opens: meetings, the office editor, the timetable planner, films. */
export default new Hono<Sandbox>()
  .get('/meeting/:conference', (c) => {
    // An unknown uuid is no error: the page still comes, with a name that says so.
    const conference = conferencesOf(c.var.platform).find(({ uuid }) => uuid === c.req.param('conference'))
    const name = conference?.name ?? 'Diese Videokonferenz gibt es nicht'
    return c.html(document(name, html`<p>In der Konferenz als ${c.req.query('name') ?? 'Gast'}.</p>`))
  })
  .post('/office', async (c) => c.html(document('Office-Editor', table(await fieldsOf(c)))))
  .get('/film', (c) => c.html(document('Film', html`<p>Hier zeigt ein Videodienst, was Kivo kann.</p>`)))
  .get('/booking.js', (c) =>
    c.body(
      `for (const place of document.querySelectorAll('.meetings-iframe-container:empty')) {
  const frame = document.createElement('iframe')
  Object.assign(frame, { src: place.dataset.src, title: 'Termin buchen' })
  frame.style.cssText = 'width: 100%; height: 20rem; border: 0'
  place.append(frame)
}`,
      { headers: { 'content-type': 'text/javascript' } },
    ),
  )
  .get('/booking', (c) => {
    const { purpose = '', school = '' } = c.req.query()
    const question = purpose === 'help' ? 'Wir rufen zurück.' : 'Wann passt es?'
    return c.html(
      document(
        'Termin buchen',
        html`<form method="post" action="?school=${encodeURIComponent(school)}">
          <p>${question}</p>
          <button>Morgen um 10 Uhr</button>
        </form>`,
      ),
    )
  })
  .post('/booking', (c) => {
    const { schools } = c.var.platform
    const wanted = c.req.query('school')
    // With a school in the address, the one with that uuid finishes the step; without one, each
    // school in ONBOARDING does. A uuid that fits none changes nothing, yet the same page comes
    // back.
    for (const { id, uuid, state } of schools)
      if (uuid === wanted || (!wanted && state === 'ONBOARDING')) finish(c.var.platform, id, 'BOOKING_COMPLETED')
    return c.html(document('Termin buchen', html`<p>Der Termin steht. Dieses Fenster kann jetzt zu.</p>`))
  })
  .get('/portal', (c) => c.html(document('Portal', table(c.req.query()))))
  .get('/uploader/:file', (c) => {
    // Keeps quotes and line breaks out of the header: `my plan.exe` becomes `myplan.exe`.
    c.header('content-disposition', `attachment; filename="${c.req.param('file').replace(/[^\w.-]/g, '')}"`)
    return c.body('Der Sandkasten hat kein echtes Programm.')
  })
  .get('/planner', (c) =>
    c.html(document('Stundenplaner', html`<p>Hier arbeitet der Planer eines anderen Anbieters.</p>`)),
  )
