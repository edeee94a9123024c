import { Hono } from 'hono'
import { html } from 'hono/html'
import { fieldsOf, type Sandbox } from '../requests.ts'
import { document, table } from '../document.ts'
import { conferencesOf } from '../records/conference.ts'

/** Pages of others that the application opens: meetings, the office editor, the timetable planner, films. */
export default new Hono<Sandbox>()
  .get('/meeting/:conference', (c) => {
    const conference = conferencesOf(c.var.platform).find(({ uuid }) => uuid === c.req.param('conference'))
    const name = conference?.name ?? 'Diese Videokonferenz gibt es nicht'
    return c.html(document(name, html`<p>In der Konferenz als ${c.req.query('name') ?? 'Gast'}.</p>`))
  })
  .post('/office', async (c) => c.html(document('Office-Editor', table(await fieldsOf(c)))))
  .get('/film', (c) => c.html(document('Film', html`<p>Hier zeigt ein Videodienst, was Kivo kann.</p>`)))
  .get('/planner', (c) =>
    c.html(document('Stundenplaner', html`<p>Hier arbeitet der Planer eines anderen Anbieters.</p>`)),
  )
