/*
 * Runs the cloud's pages in an opened app against a simulated platform whose records, rules and
 * received requests the tests read and change directly. A test opens a folder, works through rows,
 * menus and dialogs by their German accessible names, and then compares the screen, the route, the
 * records or the requests. Where a record or a rule has to be in place before the folder is read,
 * the test starts at another address, makes its change and then pushes the folder's route. Held
 * and failing requests fix the order of events, so the waits before `release` and `answer` matter.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { complaints, isWithdrawn } from '@/core/notices/notices'

/**
 * Address of the requests for cloud 5012, the one that group 12 of the page addresses shows.
 */
const path = '/channels/cloud/5012'
const openFolder = (at = '/cloud/files/12', as = 'anna') => open(RouterView, { as, at })
type Page = Awaited<ReturnType<typeof openFolder>>

/**
 * `findByRole` waits for the button, so awaiting a row also serves as the wait for a loaded list.
 * A string has to match the whole name, a pattern just a part of it.
 */
const row = ({ screen }: Page, name: string | RegExp) => screen.findByRole('button', { name })
async function choose(page: Page, name: string, entry: string) {
  await page.user.click(await row(page, `Cloud, Aktionen: ${name}`))
  // The entry is matched by its beginning, so whatever its name says after that does not matter.
  await page.user.click(await page.screen.findByRole('menuitem', { name: new RegExp(`^${entry}`) }))
}
const tick = async ({ user, screen }: Page, ...names: string[]) => {
  for (const name of names) await user.click(await screen.findByRole('checkbox', { name }))
}
/**
 * Reads the platform's records and not the screen; a `parent_id` of null means the top of the
 * cloud.
 */
const names = ({ platform }: Page, folder: string | null = null) =>
  platform.files.filter(({ cloud_id, parent_id }) => cloud_id === 5012 && parent_id === folder).map(({ name }) => name)
/**
 * Hands out the record itself, so assigning to its `name` changes what the platform holds. Once
 * renamed, a file is no longer found under its former name.
 */
const fileCalled = ({ platform }: Page, name: string) => platform.files.find((file) => file.name === name)!

/**
 * A plain `Event` has no `dataTransfer`, so it is put on by hand. The event goes to the window,
 * without any element below the pointer.
 */
const drop = () =>
  dispatchEvent(
    Object.assign(new Event('drop'), {
      dataTransfer: { types: ['Files'], files: [new File(['neu'], 'Neu.txt')] },
    }),
  )

/** Puts so many more files into the class's cloud. */
async function fill({ platform }: Page, count: number) {
  const { createFile } = await import('../../../../sandbox/records/file')
  const details = { cloud_id: 5012, user_id: 7, created_at: '2027-01-01 08:00:00.000' }
  // A count of 30 gives the ids 901 to 930 and the names "Blatt 1.txt" to "Blatt 30.txt".
  for (let index = 1; index <= count; index++)
    platform.files.push(createFile(900 + index, { ...details, name: `Blatt ${index}.txt` }))
}

it('calls a folder as somebody has renamed it since its address was made', async () => {
  const page = await openFolder()
  // The uuid belongs to "Deutsch" while the path still says "/Englisch"; the heading has to follow
  // the uuid.
  await page.router.push(`/cloud/files/12/${fileCalled(page, 'Deutsch').uuid}?path=/Englisch`)
  await page.screen.findByRole('heading', { name: 'Deutsch' })
})

it('leads into folders and up again, also for those who came by a link', async () => {
  const page = await openFolder()
  const { user, screen, router } = page
  await user.click(await row(page, 'Deutsch'))
  await user.click(await row(page, 'Klassenfahrt'))
  await row(page, 'Fotos')
  // Kept with its query, because the path of the folder stands there, to be entered later as a
  // link would be.
  const { fullPath } = router.currentRoute.value
  await user.click(screen.getByRole('button', { name: 'Klasse 7b' }))
  await expect.poll(() => router.currentRoute.value.path).toBe('/cloud/files/12')
  // vue-router notes a forward entry in the state only after going back, so this tells a step back
  // from a newly pushed address.
  expect(router.options.history.state['forward']).not.toBeNull()

  // The entry before this one is now the top of the cloud, not "Deutsch", so a mere step back
  // could not lead to the parent folder.
  await router.push(fullPath)
  await row(page, 'Fotos')
  await user.click(screen.getByRole('button', { name: 'Deutsch' }))
  await row(page, 'Leseliste.xlsx')
  expect(router.currentRoute.value.query['path']).toBe('/Deutsch')
  await user.click(screen.getByRole('button', { name: 'Klasse 7b' }))
  await row(page, 'Sprachnachricht.wav')
})

it('shows the files together with the question what moves into the new year', async () => {
  const page = await openFolder('/cloud')
  const asked = '/channels/19/content-move/related-channels/single'
  const answer = page.platform.hold(asked)
  await page.router.push('/cloud/files/19')
  // The question must be on its way and unanswered before the missing search field proves
  // anything.
  await expect.poll(() => page.platform.received.some((request) => request.path === asked)).toBe(true)
  await page.screen.findByText('Dieser Ordner ist noch leer.')
  expect(page.screen.queryByRole('searchbox')).toBeNull()
  answer()
  await page.screen.findByRole('searchbox')
  await row(page, 'Ja, Umzug einrichten')
})

it('shows what a file is whose name turns its end around', async () => {
  const page = await openFolder('/cloud')
  // U+202E makes the text after it run from right to left, so "fdp.exe" would be read as
  // "exe.pdf". The row is expected without that character, in its true order.
  fileCalled(page, 'Sprachnachricht.wav').name = 'Zeugnis-\u202Efdp.exe'
  await page.router.push('/cloud/files/12')
  await row(page, 'Zeugnis-fdp.exe')
  await choose(page, 'Zeugnis-fdp.exe', 'Details')
  await page.screen.findByText('/Zeugnis-fdp.exe')
})

it.each([
  ['Abgabe Fabeln', ['Uploads möglich bis', '01.02.27 12:00']],
  ['Deutsch', []],
])('tells until when a folder takes files, if it has a deadline: %s', async (name, deadline) => {
  const page = await openFolder('/cloud')
  // Set in both cases, so the row for "Deutsch" also shows that a neighbour's deadline is not
  // taken over.
  fileCalled(page, 'Abgabe Fabeln').upload_limited_at = '2027-02-01 12:00:00'
  await page.router.push('/cloud/files/12')
  await choose(page, name, 'Details')
  await page.screen.findByText(`/${name}`)
  // "Invalid Date" is searched for too, so a folder without a deadline fails the test if an empty
  // date gets formatted.
  const shown = page.screen.queryAllByText(/^(Uploads möglich bis|01.02.27 .*|Invalid Date)$/)
  expect(shown.map(({ textContent }) => textContent.trim())).toEqual(deadline)
})

it('lets one upload after a line that broke at the beginning', async () => {
  const page = await openFolder('/cloud')
  // Status 0 plays a broken connection, and `times: 1` lets the reload get through.
  page.platform.rules.push({ path, status: 0, times: 1 })
  await page.router.push('/cloud/files/12')
  await page.user.click(await row(page, 'Neu laden'))
  const add = () => page.screen.getByRole('button', { name: 'Cloud, Aktionen' })
  // `ariaDisabled` is null where the attribute is absent, so the check accepts that as well as
  // "false".
  await expect.poll(() => add().ariaDisabled).not.toBe('true')
})

it('deletes what was chosen and still shows, and nothing else', async () => {
  const page = await openFolder()
  const { user, screen, sent, platform } = page
  await user.click(await row(page, /Auswählen|Mehrere/))
  await tick(page, 'Sprachnachricht.wav', 'Tafelbild Fabeln.svg')
  await user.type(screen.getByRole('searchbox'), 'Arbeits')
  // The two ticked files have to be out of the list before the third is ticked; otherwise the
  // count in the dialog would prove nothing.
  await expect.poll(() => screen.queryByRole('checkbox', { name: 'Sprachnachricht.wav' })).toBeNull()
  await tick(page, 'Arbeitsblatt Kommasetzung.pdf')
  await user.click(screen.getByRole('button', { name: 'Löschen' }))
  // Three files were ticked, but the two hidden by the search do not count.
  await screen.findByText('1 ausgewählt', { selector: '[role=dialog] *' })
  // Looked up inside the dialog, since the page has a button of the same name.
  await user.click(within(await screen.findByRole('dialog')).getByRole('button', { name: 'Löschen' }))
  await expect.poll(() => names(page)).not.toContain('Arbeitsblatt Kommasetzung.pdf')
  expect(names(page)).toEqual(expect.arrayContaining(['Sprachnachricht.wav', 'Tafelbild Fabeln.svg']))
  // The chosen file goes out in a single DELETE, and not to this address.
  expect(sent('DELETE', `${path}/delete`)).toHaveLength(0)
  expect(platform.received.filter(({ method }) => method === 'DELETE')).toHaveLength(1)
})

it('lets nobody into a folder that is being deleted', async () => {
  const page = await openFolder()
  const { user, screen, platform, router } = page
  const release = platform.hold(`${path}/delete`)
  await choose(page, 'Deutsch', 'Löschen')
  await user.click(within(await screen.findByRole('dialog')).getByRole('button', { name: 'Löschen' }))
  // Without this wait the click on the folder could come before the deletion has begun.
  await expect.poll(() => platform.received.some(({ method }) => method === 'DELETE')).toBe(true)
  await user.click(await row(page, 'Deutsch'))
  release()
  await expect.poll(() => screen.queryByRole('button', { name: 'Deutsch' })).toBeNull()
  expect(router.currentRoute.value.path).toBe('/cloud/files/12')
})

it('goes on with the others when somebody else has deleted one of the chosen files', async () => {
  const page = await openFolder()
  const { user, screen, platform } = page
  await user.click(await row(page, /Auswählen|Mehrere/))
  await tick(page, 'Sprachnachricht.wav', 'Tafelbild Fabeln.svg')
  // Taken away after the ticking, so the page still offers a file that the platform no longer has.
  platform.files = platform.files.filter(({ name }) => name !== 'Sprachnachricht.wav')
  await user.click(screen.getByRole('button', { name: 'Löschen' }))
  const remove = async () => within(await screen.findByRole('dialog')).getByRole('button', { name: 'Löschen' })
  await user.click(await remove())
  await expect.poll(() => names(page)).not.toContain('Tafelbild Fabeln.svg')
  expect(names(page)).not.toContain('Sprachnachricht.wav')
})

it('lists a dropped file though the folder was left and opened again during the upload', async () => {
  const page = await openFolder()
  const { user, screen, platform, router } = page
  await row(page, 'Deutsch')
  // Held until the folder has been left and listed again, so the new list cannot have the file
  // from its own request.
  const release = platform.hold(`${path}/upload`)
  drop()
  await user.click(await screen.findByRole('button', { name: /Hochladen/ }))
  await user.click(await row(page, 'Deutsch'))
  await row(page, 'Leseliste.xlsx')
  await router.push('/cloud/files/12')
  await row(page, 'Deutsch')
  release()
  await row(page, 'Neu.txt')
})

it('lists a dropped file that has arrived though its answer was lost, and does not call it failed', async () => {
  const page = await openFolder()
  await row(page, 'Deutsch')
  // Earlier complaints may be in the list already, so just those added from here on are judged.
  const before = complaints.length
  // With `arrives` the platform carries out the upload although the page gets no answer.
  page.platform.rules.push({ method: 'POST', path: `${path}/upload`, status: 0, arrives: true })
  drop()
  await page.user.click(await page.screen.findByRole('button', { name: 'Hochladen' }))
  await row(page, 'Neu.txt')
  // One complaint is expected, and it has to be taken back once the file turns out to be there.
  expect(complaints.slice(before).map(isWithdrawn)).toEqual([true])
})

it('shows the files that move up when others are deleted', async () => {
  const page = await openFolder()
  await fill(page, 30)
  // `fill` changes the records behind the page's back, so the folder is left and opened again to
  // list them.
  await page.router.push('/cloud')
  await page.router.push('/cloud/files/12')
  const { user, screen } = page
  await row(page, 'Blatt 1.txt')
  await user.click(await row(page, /Auswählen|Mehrere/))
  await tick(page, 'Blatt 1.txt', 'Blatt 2.txt', 'Blatt 3.txt')
  await user.click(screen.getByRole('button', { name: 'Löschen' }))
  await user.click(within(await screen.findByRole('dialog')).getByRole('button', { name: 'Löschen' }))
  // the first page had 12
  await expect.poll(() => screen.queryAllByRole('button', { name: /^Blatt \d+/ }).length).toBeGreaterThanOrEqual(9)
  await row(page, 'Blatt 12.txt')
  expect(screen.queryByRole('button', { name: 'Blatt 2.txt' })).toBeNull()
})

it('moves the file whose menu was used, then the chosen ones, and never where they are', async () => {
  const page = await openFolder()
  const { user, screen } = page
  await choose(page, 'Sprachnachricht.wav', 'Verschieben')
  const here = () => row(page, 'Hierher verschieben')
  // The file already lies at the top of the cloud, where the picker begins.
  expect(await here()).toHaveProperty('disabled', true)
  await user.click(await row(page, 'Schließen'))
  await expect.poll(() => screen.queryByRole('button', { name: 'Hierher verschieben' })).toBeNull()

  await user.click(await row(page, /Auswählen|Mehrere/))
  await tick(page, 'Tafelbild Fabeln.svg', 'Arbeitsblatt Kommasetzung.pdf')
  await user.click(screen.getByRole('button', { name: 'Verschieben' }))
  const dialog = await screen.findByRole('dialog')
  // The folders of the picker arrive later, and "Deutsch" is also a row of the page, so the search
  // stays within the dialog.
  await expect
    .poll(() => [...dialog.querySelectorAll('button')].some((one) => one.textContent.includes('Deutsch')))
    .toBe(true)
  await user.click([...dialog.querySelectorAll('button')].find((one) => one.textContent.includes('Deutsch'))!)
  await expect.poll(async () => (await here()).hasAttribute('disabled')).toBe(false)
  await user.click(await here())
  await expect
    .poll(() => fileCalled(page, 'Arbeitsblatt Kommasetzung.pdf').parent_id)
    .toBe(fileCalled(page, 'Deutsch').uuid)
  // The first move was closed without a choice, so its file must not travel with the chosen ones.
  expect(names(page)).toContain('Sprachnachricht.wav')
  await expect.poll(() => screen.queryByRole('button', { name: 'Arbeitsblatt Kommasetzung.pdf' })).toBeNull()
})

it('renames a file without its ending, and keeps what was written when the platform refuses it', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  const page = await openFolder()
  const { user, screen } = page
  await choose(page, 'Sprachnachricht.wav', 'Umbenennen')
  const field = await screen.findByRole<HTMLInputElement>('textbox', { name: /Umbenennen/ })
  await expect.poll(() => document.activeElement).toBe(field)
  expect(field.value).toBe('Sprachnachricht')
  // beside the field
  await user.click(field.closest('.file-rows__row')!.querySelector('img')!)
  // Pressing the picture in the row must not take the focus out of the field.
  expect(document.activeElement).toBe(field)
  await user.clear(field)
  await user.type(field, 'a/b{Enter}')
  await expect.poll(() => page.sent('PUT', `${path}/rename`)).toHaveLength(1)
  // The field is read-only while its request runs, so this waits for the refusal to be dealt with.
  await expect.poll(() => field.readOnly).toBe(false)
  expect(field.value).toBe('a/b')
  await user.clear(field)
  await user.type(field, 'Gruß')
  // only the answer is lost, and the former name leads nowhere by now
  page.platform.rules.push({ method: 'PUT', path: `${path}/rename`, status: 0, arrives: true, times: 1 })
  await user.click(screen.getByRole('button', { name: 'Okay' }))
  await expect.poll(() => page.sent('PUT', `${path}/rename`)).toHaveLength(2)
  await expect.poll(() => field.readOnly).toBe(false)
  // The name has already arrived, so this press ends the renaming without another request: the
  // count is still 2 at the end.
  await user.click(screen.getByRole('button', { name: 'Okay' }))
  const renamed = await row(page, 'Gruß.wav')
  await expect.poll(() => document.activeElement).toBe(renamed)
  // The field held just "Gruß"; the ending ".wav" was put back before sending.
  expect(page.sent('PUT', `${path}/rename`).at(-1)).toEqual({ path: '/Sprachnachricht.wav', new_path: 'Gruß.wav' })

  await choose(page, 'Gruß.wav', 'Umbenennen')
  // Escape drops the typed "x", gives the focus back to the row and sends nothing.
  await user.type(await screen.findByRole('textbox', { name: /Umbenennen/ }), 'x{Escape}')
  const unchanged = await row(page, 'Gruß.wav')
  await expect.poll(() => document.activeElement).toBe(unchanged)
  expect(page.sent('PUT', `${path}/rename`)).toHaveLength(2)
})

it('gives a file a third name when only the answer to the second was lost', async () => {
  const page = await openFolder()
  const { user, screen, platform } = page
  await choose(page, 'Sprachnachricht.wav', 'Umbenennen')
  const field = await screen.findByRole<HTMLInputElement>('textbox', { name: /Umbenennen/ })
  platform.rules.push({ method: 'PUT', path: `${path}/rename`, status: 0, arrives: true, times: 1 })
  await user.type(field, ' 7b{Enter}')
  await expect.poll(() => names(page)).toContain('Sprachnachricht 7b.wav')
  await expect.poll(() => field.readOnly).toBe(false)
  // `type` appends, so "Sprachnachricht 7b" becomes "Sprachnachricht 7b neu". By now the file can
  // no longer be reached under its first name.
  await user.type(field, ' neu{Enter}')
  await row(page, 'Sprachnachricht 7b neu.wav')
})

it('offers the whole name where it has no ending', async () => {
  const page = await openFolder('/cloud')
  fileCalled(page, 'Sprachnachricht.wav').name = 'Sprachnachricht'
  await page.router.push('/cloud/files/12')
  await choose(page, 'Sprachnachricht', 'Umbenennen')
  expect(await page.screen.findByRole('textbox', { name: /Umbenennen/ })).toHaveProperty('value', 'Sprachnachricht')
})

it('opens nothing for those who may not download, and no window that stays empty', async () => {
  const page = await openFolder()
  const { user, platform, screen } = page
  // Starts with a real `opener`, so that finding null later proves it was cut.
  const opened = { close: vi.fn(), location: { replace: vi.fn() }, opener: window }
  const openWindow = vi.spyOn(window, 'open').mockReturnValue(opened as never)
  const pdf = 'Arbeitsblatt Kommasetzung.pdf'
  const { uuid } = fileCalled(page, pdf)
  await user.click(await row(page, pdf))
  await expect.poll(() => opened.location.replace.mock.calls).toEqual([[expect.stringContaining('/content/')]])
  expect(opened.opener).toBeNull()

  // From now on the record grants nothing and has no address, so the second press has to close its
  // window again.
  platform.rules.push({
    path: `${path}/files/${uuid}`,
    status: 200,
    body: { data: { uuid, can: {}, meta: {} }, meta: {} },
  })
  await user.click(screen.getByRole('button', { name: pdf }))
  await expect.poll(() => opened.close.mock.calls).toHaveLength(1)
  expect(opened.location.replace).toHaveBeenCalledOnce()
  openWindow.mockRestore()
})

it('lets a pupil hand in where the group is silent, and says why he can upload nothing elsewhere', async () => {
  const page = await openFolder('/nowhere', 'ben')
  const { user, screen, router, platform } = page
  // Changed before the folder is opened, so the page meets the group as silent from the start.
  platform.channels.find(({ id }) => id === 12)!.is_twoway = false
  await router.push('/cloud/files/12')
  await user.click(await row(page, 'Abgabe Fabeln'))
  await screen.findByText(/Das ist ein Abgabeordner/)
  await user.click(await row(page, 'Dateien hochladen'))
  await expect.poll(() => router.currentRoute.value.name).toBe('cloud-create-file')
  expect(router.currentRoute.value.query).toMatchObject({
    channel_id: '12',
    uuid: fileCalled(page, 'Abgabe Fabeln').uuid,
  })
})

it('tells no members of what a teacher drops into a folder of his own', async () => {
  const page = await openFolder('/cloud')
  const { platform, screen, user } = page
  await user.click(await row(page, 'Anna Weber'))
  await row(page, 'Cloud, Aktionen')
  drop()
  await user.click(await screen.findByRole('button', { name: /Hochladen/ }))
  await row(page, 'Neu.txt')
  // Named `at` because `path` already stands for the address of cloud 5012.
  const upload = platform.received.find(({ path: at }) => at.endsWith('/upload'))
  // Form fields carry text, hence "false" as a string.
  expect(upload?.body).toMatchObject({ has_push: 'false' })
})
