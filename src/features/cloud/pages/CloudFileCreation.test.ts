/*
 * Drives the upload page through the router against a simulated platform, from choosing files to
 * what is stored in the end. Rules pushed to the platform make a request fail or set other limits.
 * The tests cover a second try after a failure, the limits on size and number, and who is told
 * about the files. The last one checks how a limit is written.
 */
import { expect, it, vi } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { formatLimit } from '../upload/limit'

// Object.assign adds both functions to the real URL, so it still parses addresses while each
// picture gets the same fixed one.
vi.stubGlobal('URL', Object.assign(URL, { createObjectURL: () => 'blob:picture', revokeObjectURL: () => {} }))

const openAt = (at: string) => open(RouterView, { as: 'anna', at })
const photo = (name: string, bytes = 4) => new File([new Uint8Array(bytes)], name, { type: 'image/jpeg' })
const button = () => document.querySelector<HTMLButtonElement>('.page-foot button')!
const chooser = () => document.querySelector<HTMLInputElement>('#cloud-upload')!

// In the first row nothing of the first try is stored, so the second stores what is listed then:
// eins and vier. In the second row eins and drei are stored although the answer is lost. Taking
// drei off the list does not undo that, and eins must not be stored again.
it.each([
  ['fails', { status: 500 }, ['eins.jpg', 'vier.jpg']],
  // what was taken off the list after that is in the folder already
  ['arrives without an answer', { status: 0, arrives: true }, ['eins.jpg', 'drei.jpg', 'vier.jpg']],
])(
  'keeps the files when an upload %s, and stores each of them once at the second try',
  async (_, failure, expected) => {
    const { user, screen, platform, router, sent } = await openAt('/cloud/upload/file?channel_id=12')
    await screen.findByText('100 MB')
    await user.upload(chooser(), [photo('eins.jpg'), photo('zwei.jpg'), photo('drei.jpg')])
    const remove = async (name: string) =>
      user.click(await screen.findByRole('button', { name: `Datei entfernen: ${name}` }))
    await remove('zwei.jpg')
    // `times: 1` spends the rule on the first try, so the second meets the usual platform.
    platform.rules.push({ method: 'POST', path: '/channels/cloud/5012/upload', ...failure, times: 1 })
    await user.click(button())
    await expect.poll(() => sent('POST', '/channels/cloud/5012/upload')).toHaveLength(1)
    // The first try has to be over, or the next press would fall into it.
    await expect.poll(() => button().getAttribute('aria-disabled')).toBeNull()
    expect(router.currentRoute.value.name).toBe('cloud-create-file')
    await remove('drei.jpg')
    await user.upload(chooser(), photo('vier.jpg'))
    // Two quick presses must count as one. A second upload would show up as doubled names in
    // `stored`, which is compared as a list.
    await user.dblClick(button())
    await expect.poll(() => router.currentRoute.value.path).toBe('/cloud/files/12')
    const stored = platform.files
      .filter(({ name }) => /^(eins|zwei|drei|vier)\.jpg$/.test(name))
      .map(({ name }) => name)
    expect(stored).toEqual(expected)
  },
)

it('asks for a group first where it knows none, and refuses too many files', async () => {
  const { user, screen, platform } = await openAt('/cloud/upload/file')
  // The limit of 4 bytes is the default size of `photo`, so genau.jpg just fits and groß.jpg with
  // 5 is over. Two files also exceed the number of 1.
  const cloud = { id: 5012, can: { upload: 1 }, meta: { upload_limit: 4, max_number: 1 } }
  platform.rules.push({ path: '/channels/cloud/5012', status: 200, body: { data: cloud, meta: {} } })
  await screen.findByText('Bitte wählen Sie einen Ordner')
  await user.upload(chooser(), [photo('genau.jpg'), photo('groß.jpg', 5)])
  // Without a group there is no cloud to upload to, so the button is disabled whatever the files
  // are.
  expect(button().disabled).toBe(true)

  await user.click(screen.getByRole('button', { name: /Ordner auswählen/ }))
  const choose = () => screen.findByRole('button', { name: 'Ordner auswählen' })
  expect(await choose()).toHaveProperty('disabled', true)
  await user.type(screen.getByRole('searchbox'), 'Klasse 7b{Enter}')
  await user.click(await screen.findByRole('button', { name: 'Klasse 7b' }))
  await user.click(await choose())
  await screen.findByText('Das sind zu viele Dateien auf einmal. Bitte laden Sie weniger hoch.')
  // Exactly one complaint shows that a file of just the permitted size passes.
  expect(screen.getAllByText(/zu groß/)).toHaveLength(1)
  await user.click(screen.getByRole('button', { name: /entfernen: groß/ }))
  // Removing groß.jpg settles both complaints at once: one file is left, and it has 4 bytes.
  await expect.poll(() => button().disabled).toBe(false)
})

it('says who sees the files in the folder where they go, also after another choice', async () => {
  // Opened elsewhere first, because the uuid of the protected folder can be read only once the
  // platform is there.
  const { user, screen, router, platform } = await openAt('/cloud')
  const { uuid } = platform.files.find(({ is_protected_folder }) => is_protected_folder)!
  await router.push(`/cloud/upload/file?channel_id=12&uuid=${uuid}&path=/Abgabe&is_protected=true`)
  await screen.findByText(/Das ist ein Abgabeordner/)
  await user.click(screen.getByRole('button', { name: /^Ordner/ }))
  await user.click(await screen.findByRole('button', { name: /^Deutsch/ }))
  await user.click(screen.getByRole('button', { name: 'Ordner auswählen' }))
  await screen.findByText('Der Ordner liegt in /Deutsch. Deshalb sehen ihn alle aus der Gruppe Klasse 7b.')
})

// In the personal cloud there is no group to inform, so neither the sentence about its members nor
// the switch may show. The upload itself must work as usual.
it('tells nobody of what a teacher keeps for himself', async () => {
  const { user, screen, router, platform } = await openAt('/cloud')
  await user.click(await screen.findByRole('button', { name: 'Anna Weber' }))
  await user.click(await screen.findByRole('button', { name: 'Cloud, Aktionen' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Datei hochladen' }))
  await screen.findByText('100 MB')
  await expect.poll(() => screen.queryByText(/alle Mitglieder der Gruppe/)).toBeNull()
  expect(screen.queryByRole('switch')).toBeNull()
  await user.upload(chooser(), photo('geheim.jpg'))
  await user.click(button())
  await expect.poll(() => router.currentRoute.value.name).toBe('cloud-view')
  expect(platform.files.some(({ name }) => name === 'geheim.jpg')).toBe(true)
})

// Counts in steps of 1024: 1.5 * 1024 * 1024 bytes give "1.5 MB", and whole numbers get no
// decimals.
it.each([
  [0, '0 Byte'],
  [1.5 * 1024 * 1024, '1.5 MB'],
  [100 * 1024 * 1024, '100 MB'],
])('writes a limit of %i bytes as "%s"', (bytes, text) => {
  expect(formatLimit(bytes)).toBe(text)
})
