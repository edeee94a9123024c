/*
 * Drives the pages that create folders and documents through the router, and compares the requests
 * sent with what was chosen. The address says where the new thing goes, until another folder is
 * picked. Lost answers, double presses and changed choices are the cases where a wrong or second
 * folder could arise.
 */
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { dayjs } from '@/core/utils/dates'

const openAt = (at: string) => open(RouterView, { as: 'anna', at })
/**
 * The digits are no format tokens for dayjs, so this gives the date of tomorrow followed by a
 * literal 12:00.
 */
const noon = () => dayjs().add(1, 'day').format('YYYY-MM-DD 12:00')

// A time limit goes only with a folder to hand things in. In the last row the switch has set one,
// and changing to "Offen" must send null again.
it.each([
  ['Offen', [], { is_protected_folder: false, upload_limited_at: null }],
  ['Abgabeordner', [], { is_protected_folder: true, upload_limited_at: null }],
  ['Abgabeordner', ['switch'], { is_protected_folder: true, upload_limited_at: expect.stringContaining(noon()) }],
  ['Abgabeordner', ['switch', 'Offen'], { is_protected_folder: false, upload_limited_at: null }],
])('creates a folder: %s, then %j', async (type, then, expected) => {
  const { user, screen, sent, router } = await openAt('/cloud/create/folder?channel_id=12')
  await user.click(await screen.findByRole('radio', { name: type }))
  for (const next of then)
    await user.click(next === 'switch' ? screen.getByRole('switch') : screen.getByRole('radio', { name: next }))
  await screen.findAllByText('Klasse 7b')
  // a name that is too short, and two presses
  await user.type(screen.getByRole('textbox', { name: 'Name des Ordners' }), 'x{Enter}')
  // The Enter after the single "x" must send nothing. The next typing makes "xy", and its two
  // Enters may lead to one request only, which the comparison with a list of one checks.
  expect(screen.getByRole('button', { name: 'Ordner erstellen' })).toHaveProperty('disabled', true)
  await user.type(screen.getByRole('textbox', { name: 'Name des Ordners' }), 'y{Enter}{Enter}')
  await expect.poll(() => router.currentRoute.value.path).toBe('/cloud/files/12')
  expect(sent('POST', '/channels/cloud/5012/create-directory')).toEqual([{ name: 'xy', ...expected }])
})

it('passes no open folder off as one to hand in when only the answer to the first try was lost', async () => {
  const { user, screen, platform, sent, router } = await openAt('/cloud/create/folder?channel_id=12')
  await screen.findAllByText('Klasse 7b')
  // The folder is stored, but its answer never reaches the page, and only for the first request.
  platform.rules.push({ path: '/channels/cloud/5012/create-directory', status: 0, arrives: true, times: 1 })
  await user.type(screen.getByRole('textbox', { name: 'Name des Ordners' }), 'Aufsätze{Enter}')
  const button = screen.getByRole('button', { name: 'Ordner erstellen' })
  await expect.poll(() => platform.files.some(({ name }) => name === 'Aufsätze')).toBe(true)
  // The page must have given up on the first try before the type is changed and sent again.
  await expect.poll(() => button.ariaBusy).not.toBe('true')
  await user.click(screen.getByRole('radio', { name: 'Abgabeordner' }))
  await user.click(button)
  await expect.poll(() => sent('POST', '/channels/cloud/5012/create-directory')).toHaveLength(2)
  // An open folder of that name exists by now, while one to hand in is wanted. Leaving the page
  // would pass the old one off as the new, so it has to stay.
  expect(router.currentRoute.value.path).toBe('/cloud/create/folder')
})

it('says who sees it in the folder where it goes, also after another choice', async () => {
  // The address alone makes this folder a protected one; "x" is the uuid of no real folder.
  const { user, screen } = await openAt('/cloud/create/file?channel_id=12&uuid=x&path=/Abgabe&is_protected=true')
  await screen.findByText(/Nur Gruppen-Admins/)
  await user.click(await screen.findByRole('button', { name: /Übergeordneter Ordner/ }))
  await user.click(await screen.findByRole('button', { name: /^Deutsch/ }))
  await user.click(screen.getByRole('button', { name: 'Ordner auswählen' }))
  await expect.poll(() => screen.queryByText(/Nur Gruppen-Admins/)).toBeNull()
})

it('creates a document in the folder of the address, also after a reload', async () => {
  const at = '/cloud/create/file?channel_id=12'
  const { user, screen, sent, platform, router } = await openAt(at)
  const { uuid } = platform.files.find(({ name }) => name === 'Deutsch')!
  // The folder reaches the page through the query alone, which a reload keeps. The uuid in it must
  // come back as `parent` in the request, and "docx" is sent without any type having been chosen.
  await router.push(`${at}&uuid=${uuid}&path=/Deutsch`)
  await screen.findByRole('button', { name: /Übergeordneter Ordner.*Deutsch/ })
  await user.type(screen.getByRole('textbox', { name: 'Dateiname' }), 'Referat')
  await user.click(screen.getByRole('button', { name: 'Datei erstellen' }))
  await expect
    .poll(() => sent('POST', '/channels/cloud/5012/create'))
    .toEqual([{ name: 'Referat', parent: uuid, type: 'docx' }])
})
