/*
 * Plays through the ways to make accounts: from a list, by number without names, inside the wizard
 * and on the page of the staff, and through the history of earlier batches. openPage signs
 * somebody in, lets the test prepare the sandbox platform and then goes to the page; its helpers
 * press buttons, choose lists and tell which lists were sent. Rules with times: 1 fail once and
 * then make way for the platform's usual answer, so a test can follow a failure with a success.
 * Titles, school and base address are shared by the tests.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import type { Bulk } from '@/api/replies/management'
import * as notices from '@/core/notices/notices'
import { open } from '@tests/open'
import { clock } from '../../../../sandbox/clock'
import type { Platform } from '../../../../sandbox/platform'
import { uuid } from '../../../../sandbox/records/uuid'
import { sourceOf } from '../../../../sandbox/records/timetable-source'
import GenerateUsersManual from '../pages/GenerateUsersManual.vue'

const told = vi.spyOn(notices, 'notice')
const school = uuid('school', 3)
const base = `/management/schools/${school}`
const titles = 'type;firstname;lastname;acr'
/**
 * Puts the line of titles before the given lines. With a name alone the list has titles and nobody
 * in it.
 */
const list = (name: string, ...lines: string[]) => new File([[titles, ...lines].join('\n')], name, { type: 'text/csv' })

/**
 * Signing in comes first and the page last, so that what prepare changes already holds for the
 * page's first requests.
 */
async function openPage(path: string, prepare: (platform: Platform) => void = () => {}, as = 'ada') {
  const page = await open(RouterView, { as })
  const { screen, user, platform, router } = page
  prepare(platform)
  await router.push(`/management/${school}/${path}`)
  const timeout = 5000
  return {
    ...page,
    press: async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }, { timeout })),
    // The input appears with the page, hence the wait. The name of the first file on the screen
    // shows that the choice has been taken in.
    choose: async (...files: File[]) => {
      await expect.poll(() => document.querySelector('#upload-input'), { timeout }).toBeTruthy()
      await user.upload(document.querySelector<HTMLElement>('#upload-input')!, files)
      await screen.findByText(files[0]!.name)
    },
    /** the lists that were sent, by the end of their addresses */
    uploads: () =>
      platform.received.flatMap(({ method, path: to, body }) =>
        method === 'POST' && to.startsWith(base)
          ? [[to.split('/').at(-1), (body as { csv_file?: { name: string } }).csv_file?.name]]
          : [],
      ),
  }
}

/**
 * An answer that says no in its body. Sent with status 200 it checks that the page reads the
 * content and does not rely on the status.
 */
const refusal = { status: 'ERROR', data: null, meta: { errors: ['Die Liste ist zu lang.'] } }

// Three lists follow one another on the same page. The second must show its own missing entries,
// not those of the first, and the third is chosen while the second is still being checked.
it('shows for each list anew what the timetable lacks, and goes on with the list that was checked', async () => {
  const { screen, press, choose, uploads, platform } = await openPage('generate-users/upload')
  await choose(list('Erste.csv', 'student;Mia;Muster;5x'))
  await press('Hochladen')
  await press('Anlegen und weiter')
  await press('Schließen')
  await screen.findByRole('button', { name: 'Accounts erstellen' })

  await choose(list('Zweite.csv', 'student;Max;Muster;5y', 'teacher;Eva;Xyz;XYZ'))
  await press('Hochladen')
  const dialog = within(await screen.findByRole('dialog', { name: 'Neu in Ihrer Liste' }))
  expect(dialog.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual([
    expect.stringContaining('+ 5y1'),
    '+ Eva Xyz (XYZ)',
  ])
  await press('Anlegen und weiter')
  // The promise hands its resolver to goOn, and the platform withholds its answer until that is
  // called. This keeps the check open for as long as the test needs.
  let goOn = () => {}
  const until = new Promise<void>((pass) => (goOn = pass))
  platform.rules.push({ path: `${base}/csv-import/extract-timetable-entities`, until, times: 1 })
  await press('Hochladen')
  // Chosen between the request and its answer. If the page read the current choice after the
  // check, accounts would be made from this list, although it was never checked.
  await choose(list('Dritte.csv', 'student;Ida;Muster;7b'))
  goOn()
  await screen.findByRole('link', { name: /Zettel herunterladen/ })
  // Both the check and the making of accounts carry the second list; the third appears in neither.
  expect(uploads().slice(-2)).toEqual([
    ['extract-timetable-entities', 'Zweite.csv'],
    ['csv-users', 'Zweite.csv'],
  ])
})

// With this provider no request to extract-timetable-entities is made: the addresses compared at
// the end are all csv-users.
it('makes accounts at once where the timetable comes from elsewhere, and says what is wrong with the list', async () => {
  const { screen, press, choose, uploads, platform } = await openPage('generate-users/upload', (of) => {
    sourceOf(of, 3).provider = 'indiware-6'
  })
  await choose(list('Liste.csv', 'student;Mia;;7b'), list('Andere.csv'))
  await press('Hochladen')
  // a list of complaints, and a single one
  await screen.findByText('- Zeile 2: Der Nachname fehlt.')
  // A list with complaints cannot be sent again unchanged, so the button stays away until another
  // list is chosen.
  expect(screen.queryByRole('button', { name: 'Hochladen' })).toBe(null)
  // some refusals look like any other answer
  platform.rules.push({ path: `${base}/csv-users`, status: 200, body: refusal, times: 1 })
  await choose(list('Lang.csv', 'student;Mia;Muster;7b'))
  await press('Hochladen')
  await screen.findByText('Die Liste ist zu lang.')

  // nothing is wrong with the list, so it can be sent again, until it has arrived, also by a computer whose clock is ahead
  clock.move(new Date(Date.now() - 3_600_000))
  await choose(list('Gut.csv', 'student;Mia;Muster;7b'))
  // The first request is lost on the way. The second arrives, but its answer is a 504, so the page
  // cannot tell at first that the accounts exist.
  for (const lost of [{ status: 0 }, { status: 504, arrives: true }]) {
    const before = uploads().length
    platform.rules.push({ path: `${base}/csv-users`, ...lost, times: 1 })
    await press('Hochladen')
    await expect.poll(() => uploads()).toHaveLength(before + 1)
    // The button has to be free again before the next round, or the following press would do
    // nothing.
    await expect.poll(() => screen.getByRole('button', { name: 'Hochladen' }).ariaDisabled).toBeNull()
  }
  await press('Hochladen')
  await screen.findByRole('link', { name: /Liste herunterladen/ })
  // Gut.csv was pressed three times but sent twice. The last press finds the batch that had
  // arrived and shows its list, instead of making the accounts a second time.
  expect(uploads()).toEqual(['Liste.csv', 'Lang.csv', 'Gut.csv', 'Gut.csv'].map((name) => ['csv-users', name]))
})

it('makes as many accounts without names as a school may have', async () => {
  const { screen, user, press, sent, platform } = await openPage('generate-users/manual')
  // Gives the bodies of all requests so far, in their order, so index 1 below is the second try.
  const request = () => sent('POST', `/schools/${school}/make-users`)
  const teachers = await screen.findByLabelText('Lehrkräfte: Anzahl der Accounts', undefined, { timeout: 5000 })
  const write = async (text: string) => {
    await user.clear(teachers)
    await user.type(teachers, text)
    await press('Accounts erstellen')
  }
  // nobody
  await press('Accounts erstellen')
  // One above the limit, one below zero and a fraction. Each shows an alert, and the empty list of
  // requests afterwards proves that none of them, nor the empty form, was sent.
  for (const wrong of ['501', '-1', '2.5']) {
    await write(wrong)
    await screen.findByRole('alert')
  }
  expect(request()).toEqual([])
  // Notices said up to here would count in the comparison below, which expects exactly one.
  told.mockClear()
  platform.rules.push({ path: `/schools/${school}/make-users`, status: 500, times: 1 })
  // The limit itself is allowed. This status 500 is a failure of the server and has nothing to do
  // with the number of teachers.
  await write('500')
  // nobody gets a second account by that
  await expect.poll(() => told.mock.calls).toMatchObject([[{ text: expect.stringContaining('versuchen Sie es') }]])
  await press('Accounts erstellen')
  await screen.findByRole('link', { name: /Zettel herunterladen/ })
  // The untouched field for pupils counts as 0, the comment as an empty text, and parents are
  // included by default.
  expect(request()[1]).toEqual({ amount: { teacher: 500, student: 0 }, name: '', allow_parent: true })
})

it('shows accounts in the history that were still being made when somebody went there', async () => {
  const { screen, user, press, platform, router } = await openPage('generate-users/manual')
  await user.type(await screen.findByLabelText('Schüler: Anzahl der Accounts'), '5')
  await press('Kommentar hinzufügen')
  await user.type(await screen.findByLabelText('Kommentar'), 'Nachrücker')
  // Holds the answer back and returns the function that lets it go. The history therefore opens
  // while the accounts are still being made.
  const late = platform.hold(`/schools/${school}/make-users`)
  await press('Accounts erstellen')
  await router.push(`/management/${school}/user-creation-history`)
  await screen.findByText(/^Noch sind keine Accounts entstanden/)
  // Nobody reloads the history after this; the new batch has to appear in it by itself, recognised
  // by its comment.
  late()
  await screen.findByText('Nachrücker')
})

it('leaves parents out at a vocational school, unless somebody wants them', async () => {
  // The kind of school is changed before the page opens, since the switch takes its first position
  // from it. Left alone, the switch sends allow_parent: false, where other schools send true.
  const { screen, user, press, sent } = await openPage('generate-users/manual', ({ schools }) => {
    schools.find(({ id }) => id === 3)!.type = { key: 'berufsschule', name: 'Berufsschule', level: 'SECONDARY' }
  })
  expect((await screen.findByRole<HTMLInputElement>('switch')).checked).toBe(false)
  await user.type(screen.getByLabelText('Schüler: Anzahl der Accounts'), '3')
  await press('Accounts erstellen')
  await expect.poll(() => sent('POST', `/schools/${school}/make-users`)).toMatchObject([{ allow_parent: false }])
})

it('hands new accounts to the wizard for new schools, which shows them itself', async () => {
  // Both events go into one list, so their order is checked too: the way on is freed before the
  // number of new accounts arrives.
  const said: unknown[] = []
  const wizard = () =>
    h(GenerateUsersManual, {
      onToggleNav: (change: object) => said.push(change),
      onBulkGenerated: ({ meta }: Bulk) => said.push(meta.user_created),
    })
  const { screen, user } = await open(wizard, { as: 'ada', at: `/onboarding/${school}/users/generate` })
  await user.type(await screen.findByLabelText('Lehrkräfte: Anzahl der Accounts'), '2')
  await user.click(screen.getByRole('button', { name: 'Accounts erstellen' }))
  await expect.poll(() => said).toEqual([{ nav: 'blockNext', value: false }, 2])
  // getByRole throws when nothing is found, so the line is a check in itself: the form stays
  // instead of giving way to the page's own result.
  screen.getByRole('button', { name: 'Accounts erstellen' })
})

const files = { pdf: 'https://kivo.example/a.pdf', xls: 'https://kivo.example/a.xlsx', user_created: 3 }
/**
 * One batch that still stands and one already taken back, with the same files, so that differences
 * between their rows come from is_reverted alone.
 */
const bulks = [
  { uuid: 'b1', name: 'Neue.csv', created_at: '2024-03-05T14:07:00', is_reverted: false, meta: files },
  { uuid: 'b2', name: 'Alte.csv', created_at: '2024-03-04T14:07:00', is_reverted: true, meta: files },
]
const answer = { path: `${base}/bulks`, status: 200, body: { status: 'SUCCESS', data: bulks, meta: {} } }

it('tells what became of each batch, and reads the list anew when one could not be taken back', async () => {
  // The failure has to stand before the lasting answer: it serves the first reading and is then
  // used up, and the button to load again gets the two batches.
  const { screen, press, platform } = await openPage('user-creation-history', ({ rules }) => {
    rules.push({ path: `${base}/bulks`, status: 500, times: 1 }, answer, {
      path: '/schools/*/download-users',
      status: 500,
    })
  })
  await press('Neu laden')
  const cells = (name: string) =>
    within(screen.getByRole('row', { name: new RegExp(name) }))
      .getAllByRole('cell')
      .map(({ textContent }) => textContent)
  await expect.poll(() => screen.queryByText('Alte.csv')).toBeTruthy()
  // The columns are name, time, origin or fate, files and action. The standing batch offers both
  // files and can be taken back.
  expect(cells('Neue')).toEqual([
    'Neue.csv',
    '05.03.24 14:07',
    'Hochgeladen',
    expect.stringMatching(/PDF.*Excel/),
    'Rückgängig machen',
  ])
  // The batch taken back has the same files in its data, but the row offers neither them nor an
  // action.
  expect(cells('Alte')).toEqual(['Alte.csv', '04.03.24 14:07', 'Rückgängig gemacht', 'Nicht verfügbar', ''])

  const asked = (method: string) =>
    platform.received.filter((one) => one.method === method && one.path.includes('/bulks'))
  // The failed reading and its repetition have been counted by now, so the number is taken here
  // and compared with one more.
  const before = asked('GET').length
  await press('Rückgängig machen')
  const dialog = within(await screen.findByRole('dialog'))
  // The question names the batch, its time and the 3 accounts from user_created, so that somebody
  // sees what would be deleted.
  dialog.getByText('Neue.csv, 05.03.24 14:07, 3 Accounts werden gelöscht')
  dialog.getByRole('button', { name: 'Rückgängig machen' }).click()
  await expect.poll(() => asked('GET').length).toBe(before + 1)
  // A single request, and for the batch whose button was pressed.
  expect(asked('PUT').map(({ path }) => path)).toEqual([`${base}/bulks/b1/revert`])
})

it('takes logo and list of a school from the same place, and saves the accounts that come back', async () => {
  const { screen, user, press, uploads, sent, platform } = await openPage(
    'upload',
    ({ rules }) => void rules.push(answer),
    'olga',
  )
  await screen.findByText('05.03.24 14:07, Users: 3')
  // Both buttons have the same name, so they are told apart by their order: the logo comes first.
  // Neither works before something suitable has been chosen.
  const [logo, accounts] = screen.getAllByRole<HTMLButtonElement>('button', { name: 'Hochladen' })
  expect([logo!.disabled, accounts!.disabled]).toEqual([true, true])
  // Lists and pictures go through the same input, and the page has to sort them by their kind.
  // Choosing the picture must not push out the lists, which are still needed further down.
  const choose = (...chosen: File[]) => user.upload(document.querySelector<HTMLElement>('#upload-input')!, chosen)
  await choose(list('Liste.csv', 'student;Mia;Muster;5x'), list('Andere.csv'))
  await screen.findByText('Andere.csv')
  await choose(new File(['a'], 'Logo.png', { type: 'image/png' }))
  // The button is pressed after the preview has appeared, because it is disabled until the picture
  // has been taken in.
  await user.click(await screen.findByAltText('Logo.png').then(() => logo!))
  await expect.poll(() => sent('POST', `${base}/logo`)).toMatchObject([{ logo: { name: 'Logo.png' } }])

  // The first press checks the list and shows that one pupil belongs to a class 5x that the
  // timetable lacks.
  await user.click(accounts!)
  await screen.findByText('5x: 1')
  const before = notices.complaints.length
  // The refusal comes with status 200 and once. The page has to add one complaint and keep the
  // missing class on the screen, so that the next press can try again.
  platform.rules.push({ path: `${base}/csv-import/*`, status: 200, body: refusal, times: 1 })
  await press(/^Fehlende .* anlegen$/)
  await expect.poll(() => notices.complaints.length).toBe(before + 1)
  screen.getByText('5x: 1')
  await press(/^Fehlende .* anlegen$/)
  await expect.poll(() => screen.queryByText('5x: 1')).toBe(null)
  const saved: string[] = []
  // A click on a link with a download name would start a real download. The replacement notes the
  // name instead; it needs a function with its own this to reach the link that was clicked.
  const follow = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download)
  })
  // The same button as before, but with nothing missing any more it now makes the accounts and
  // saves their list.
  await user.click(accounts!)
  await expect.poll(() => saved).toEqual(['Zugangsdaten.csv'])
  // The replacement sits on the prototype, which all links share, so it would go on swallowing
  // clicks after this test.
  follow.mockRestore()
  // Two lists were chosen, and the first of them is the one that is sent.
  expect(uploads().at(-1)).toEqual(['csv-users', 'Liste.csv'])
})
