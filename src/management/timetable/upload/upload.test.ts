/*
 * Drives the two upload pages, by hand and automatic, through the browser's document while the
 * sandbox platform plays both the platform and the timetable service. Most tests go through
 * openUpload, which prepares the school's timetable source, opens the page and hands back helpers
 * for choosing files and reading what was sent. Platform rules stand in for failures, and clearing
 * them brings the usual answers back. The spy on notices is shared by the tests and emptied before
 * each one.
 */
import { fireEvent, within } from '@testing-library/dom'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { h } from 'vue'
import * as notices from '@/core/notices/notices'
import { settings } from '@/core/settings/settings'
import { open } from '@tests/open'
import { uuid } from '../../../../sandbox/records/uuid'
import { sourceOf } from '../../../../sandbox/records/timetable-source'
import TimetableUploaderAutomatic from './TimetableUploaderAutomatic.vue'
import TimetableUploaderInterface from './TimetableUploaderInterface.vue'

const school = uuid('school', 5)
/**
 * Without a replacement the spy still runs the real notice and merely records its calls.
 */
const told = vi.spyOn(notices, 'notice')
// Vitest takes a function returned from beforeEach for a cleanup and calls it after the test.
// mockClear returns the mock, which is a function, so void keeps it from being called once more.
beforeEach(() => void told.mockClear())
const plan = new File(['<plan/>'], 'plan.XML')
/**
 * The service's form of a refusal. The same body serves with an error status and with 200, where
 * nothing but its content tells that the upload failed.
 */
const complaint = (...errors: string[]) => ({ status: 'ERROR', data: null, meta: { errors } })

/** The page of somebody whose school uses a timetable program. */
async function openUpload(
  provider = 'indiware-6',
  as = 'hugo',
  prepare?: (page: Awaited<ReturnType<typeof open>>) => void,
) {
  // Collects what the page emits in the order of arrival, so that a test can compare the whole
  // sequence, including that nothing else came.
  const events: unknown[] = []
  const listeners = {
    onToggleNav: (state: object) => events.push(state),
    onNextStep: () => events.push('nextStep'),
  }
  // A route's component gets no listeners from the router, so this wrapper passes them on.
  const page = { render: () => h(TimetableUploaderInterface, listeners) }
  const opened = await open({ template: '<RouterView />' }, { as })
  const { platform, screen, user, router } = opened
  const source = sourceOf(platform, 5)
  // The provider and the test's own preparation have to be set before the navigation below,
  // because the page reads the timetable as soon as it opens.
  source.provider = provider
  prepare?.(opened)
  router.addRoute({ path: '/test/:schoolUuid', component: page })
  await router.push(`/test/${school}`)
  await screen.findByRole('heading', { name: 'Stundenplan von Hand hochladen' })

  // Filters the received requests at each call, so that it can be polled while an upload is under
  // way.
  const uploads = () => platform.received.filter(({ path }) => path.startsWith('/timetable/upload/'))
  const row = (title: string) => within(screen.getByText(title).closest<HTMLElement>('.file-input')!)
  /** Chooses files for an input, as the browser's own window does. */
  async function choose(title: string, ...files: File[]) {
    await user.click(row(title).getByRole('button', { name: 'Dateien wählen' }))
    // The page puts a file input into the document after the click and takes it out once files
    // have come. Waiting for both keeps a second choice from finding the input of the first.
    const chooser = await vi.waitFor(() => document.querySelector<HTMLInputElement>('input[type=file]')!)
    fireEvent.change(chooser, { target: { files } })
    await vi.waitFor(() => expect(document.querySelector('input[type=file]')).toBeNull())
  }
  const button = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Hochladen' })
  return { ...opened, source, uploads, row, choose, button, events }
}

// Three things are chosen for the folder, and the text file is dropped, which leaves the two files
// counted below. The names in the form come from the class at the end of each file name, 7a and
// 7b.
it('sends all files together, each below the name that the service expects, and then starts anew', async () => {
  const { screen, user, choose, button, uploads, events } = await openUpload()
  // one comes from a Mac
  const lists = ['Vertretungsplan Schüler7a.xml', 'Vertretungsplan Schüler7b.xml'.normalize('NFD')].map(
    (name) => new File(['a'], name),
  )
  // In the second name the ü is split into a u and a combining mark, yet the file has to be
  // recognised like the first.
  await choose('Vertretungsplan-Ordner (VP-Klassen -> XML+)', ...lists, new File(['a'], 'Notizen.txt'))
  await screen.findByText('2 files')
  // changes alone are no timetable
  expect(button().disabled).toBe(true)
  await choose('Aktuellen Stundenplan auswählen', plan)
  await user.click(button())
  await screen.findByText(/^Hochgeladen\./)
  expect(uploads().map(({ path }) => path)).toEqual(['/timetable/upload/indiware-6/web-1.0.0'])
  // One request carries the timetable and both change lists; separate requests would fail the
  // comparison of paths above.
  expect(Object.keys(uploads()[0]!.body as object)).toEqual(['indiware-tt', 'indiware-vp-7a', 'indiware-vp-7b'])
  // The way on is freed before the wizard is asked to take the next step.
  expect(events).toEqual([{ nav: 'blockNext', value: false }, 'nextStep'])
  expect(screen.queryByText('plan.XML')).toBeNull()
  expect(button().disabled).toBe(true)
})

// Each row gives the provider, the system in the upload address, the input, a file name and the
// extra fields. The first row shows that provider and system may differ: virmo-periods is sent to
// virmo-remote.
it.each([
  [
    'virmo-periods',
    'virmo-remote',
    'Aktuelle .vmp-, .vmx- oder .virmo-Datei auswählen',
    'a.vmp',
    { 'virmo-options': { show_dont_print: true } },
  ],
  [
    'indiware-4',
    'indiware-4',
    'Aktuellen Stundenplan auswählen',
    'a.xml',
    { 'indiware-schoolyear': { year_begins_at: '01.08.2019', year_ends_at: '31.07.2020' } },
  ],
])(
  'sends the texts and switches of %s too, also when nobody touches them',
  async (provider, system, title, name, more) => {
    const { user, choose, button, uploads } = await openUpload(provider)
    await choose(title, new File(['a'], name))
    await user.click(button())
    await vi.waitFor(() => expect(uploads()).toHaveLength(1))
    expect(uploads()[0]!.path).toContain(`/${system}/`)
    // Switches and texts travel as JSON in a field of their own, so they are parsed before the
    // comparison. Their values are the defaults that the form fills in when it is reset.
    for (const [field, values] of Object.entries(more))
      expect(JSON.parse((uploads()[0]!.body as Record<string, string>)[field]!)).toEqual(values)
  },
)

// The extension is compared without regard to case, as plan.XML passes. A wrong file in a second
// input blocks the whole upload although the first is fine, and removing it is enough to free the
// button.
it('keeps files of another type from being sent, until they are gone', async () => {
  const { screen, user, row, choose, button } = await openUpload('asc')
  await choose('aSc Timetables XML Database', plan)
  expect(button().disabled).toBe(false)
  await choose('Excel-Export', new File(['a'], 'plan.doc'))
  await screen.findByText('Bitte wählen Sie eine Datei mit der Endung .xlsx.')
  expect(button().disabled).toBe(true)
  await user.click(row('Excel-Export').getByRole('button', { name: /^Datei entfernen/ }))
  expect(button().disabled).toBe(false)
})

// A 403 leads straight to the second try with the service's token, which makes two. A 401 has one
// more request after the renewal, which makes three. Other failures are not repeated.
it.each([
  [403, 2],
  // the platform's own token is renewed in between
  [401, 3],
  [500, 1],
  // it says no in an answer that looks like any other
  [200, 1],
])('after a %i it asks the service %i times, and says why it failed', async (status, tries) => {
  const { screen, user, platform, choose, button, uploads } = await openUpload()
  platform.rules.push({ method: 'POST', path: '/timetable/upload/*', status, body: complaint('Der Dienst ruht.') })
  await choose('Aktuellen Stundenplan auswählen', plan)
  await user.click(button())
  await screen.findByText('- Der Dienst ruht.')
  expect(uploads()).toHaveLength(tries)
  const first = uploads().at(0)!
  const last = uploads().at(-1)!
  // The last try after a refusal carries the service's token instead of the user's sign-in, so the
  // headers differ exactly when there was more than one try.
  expect(first.headers['authorization'] === last.headers['authorization']).toBe(tries === 1)
  // nothing has to be chosen again
  expect(screen.getByText('plan.XML')).toBeTruthy()
  // Without the rule the same files go through on the next click, and the old complaint has to
  // disappear.
  platform.rules = []
  await user.click(button())
  await screen.findByText(/^Hochgeladen\./)
  expect(screen.queryByText('- Der Dienst ruht.')).toBeNull()
})

it.each([
  ['kivo-planner', /^Dateien aus Kivo-Planer kann/],
  ['something-new', /^Dateien aus Ihrem Planungsprogramm kann/],
])('says so when it cannot read the files of %s', async (provider, text) => {
  const { screen } = await openUpload(provider)
  await screen.findByText(text)
  expect(screen.queryByRole('button', { name: 'Hochladen' })).toBeNull()
})

// A failed login at the service leaves the token undefined. The tools then send no authorization
// at all, instead of falling back on the user's own sign-in.
it.each([[true], [false]])('gives the tools of the staff the token of the service only: %s', async (isSignedIn) => {
  const { screen, user, platform } = await openUpload('indiware-6', 'olga', (page) => {
    if (!isSignedIn) page.platform.rules.push({ method: 'POST', path: '/timetable/auth/login', status: 400 })
  })
  const login = platform.received.find(({ path }) => path === '/timetable/auth/login')!
  await user.click(screen.getByRole('button', { name: 'Weitere Möglichkeiten' }))
  for (const name of ['Zurücksetzen', 'Neu verarbeiten', 'Abgleichen'])
    await user.click(screen.getByRole('button', { name }))
  // Picks out the requests of the three buttons by a part of their path; the order in which they
  // arrive does not matter.
  const tools = () => platform.received.filter(({ path }) => /reset-hashes|reprocess|external-school-sync/.test(path))
  await vi.waitFor(() => expect(tools()).toHaveLength(3))
  for (const { headers } of tools()) {
    expect(headers['authorization']).not.toBe(login.headers['authorization'])
    expect(Boolean(headers['authorization'])).toBe(isSignedIn)
  }
})

it('uploads for the school that staff look at, also from another program where a build lets them choose', async () => {
  // The setting is a getter, so the spy replaces its reading. Restoring it when the test finishes
  // also covers a test that fails halfway.
  const setting = vi.spyOn(settings, 'allowsTimetableProgramChoice', 'get').mockReturnValue(true)
  onTestFinished(() => setting.mockRestore())
  const { screen, user, choose, button, uploads, source } = await openUpload('indiware-6', 'olga')
  await choose('Aktuellen Stundenplan auswählen', plan)
  await user.click(screen.getByRole('button', { name: /Programm wählen/ }))
  await user.click(await screen.findByText('Fenra'))
  // Another program brings other inputs, which empties the form: the plan chosen before no longer
  // counts.
  expect(button().disabled).toBe(true)
  await choose('Fenra-Dump', new File(['{}'], 'plan.json'))
  await user.click(button())
  await screen.findByText(/^Hochgeladen\./)
  expect(Object.keys(uploads()[0]!.body as object)).toEqual(['fenra-file'])
  // The sandbox has taken over the new program together with the one file.
  expect([source.provider, source.files.length]).toEqual(['fenra', 1])
})

// The delay of 200 ms leaves time to go elsewhere while the answer is pending. The push waits
// until the request has been received, since leaving earlier could mean that nothing was sent.
// With the page gone, the complaint has to come as a notice.
it('tells somebody who has gone elsewhere that his upload failed', async () => {
  const { user, platform, router, choose, button, uploads } = await openUpload()
  platform.rules.push({
    method: 'POST',
    path: '/timetable/upload/*',
    status: 422,
    delay: 200,
    body: complaint('Leer.'),
  })
  await choose('Aktuellen Stundenplan auswählen', plan)
  await user.click(button())
  await vi.waitFor(() => expect(uploads()).toHaveLength(1))
  await router.push('/nowhere')
  await vi.waitFor(() => expect(told.mock.calls).toEqual([[{ type: 'error', text: 'Leer.' }]]))
})

// The school itself arrives and its timetable fails, so the button loads the timetable again.
// Until the provider is known there is no upload button.
it('offers to load again what did not come, and never the form of another program', async () => {
  const { screen, platform, router } = await open({ template: '<RouterView />' }, { as: 'hugo' })
  platform.rules.push({ path: '/timetables/5', status: 500 })
  await router.push(`/management/${school}/web-interface/upload`)
  const again = await screen.findByRole('button', { name: 'Neu laden' })
  expect(screen.queryByRole('button', { name: 'Hochladen' })).toBeNull()
  platform.rules = []
  fireEvent.click(again)
  await screen.findByText('Indiware 6', {}, { timeout: 3000 })
})

it('waits for the first timetable, and frees the way in the wizard as soon as it is there', async () => {
  const events: unknown[] = []
  const page = () => h(TimetableUploaderAutomatic, { onToggleNav: (state: object) => events.push(state) })
  const at = `/onboarding/${school}/web-interface/automatic-upload`
  const { screen, platform } = await open(page, { as: 'hugo', at })
  const source = sourceOf(platform, 5)
  await screen.findByText(source.code)
  await screen.findByText('Ihr Stundenplan ist da.')
  // The way is blocked first and freed once, with no repeated events in between.
  expect(events).toEqual([
    { nav: 'blockNext', value: true },
    { nav: 'blockNext', value: false },
  ])
  // A new entry in the source is enough to bring the waiting text back; nobody clicks, so the page
  // has to notice it by itself within the five seconds.
  source.processed.push('2999-01-01 00:00:00')
  await screen.findByText('Wir warten auf Ihren Stundenplan …', {}, { timeout: 5000 })
})

// The first click meets a clipboard that refuses, the second one works. Exactly one notice in the
// end proves that the failure was not reported as a success.
it('says that the code was copied only when it was', async () => {
  const at = `/management/${school}/web-interface/automatic-upload`
  const { screen, user } = await open({ template: '<RouterView />' }, { as: 'hugo', at })
  const copy = await screen.findByRole('button', { name: 'Kopieren' })
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('no'))
  await user.click(copy)
  await user.click(copy)
  await vi.waitFor(() =>
    expect(told.mock.calls).toEqual([[{ type: 'success', title: 'In die Zwischenablage kopiert.' }]]),
  )
})
