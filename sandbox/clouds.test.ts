/*
 * Sends requests to the cloud of channel 5012 as different people, and checks what each of them
 * sees, may change and is refused. Every test begins with a new call of freshPlatform. The helpers
 * build an upload form and read the names in a folder, and the tests carry uuids from one reply
 * into the next request.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'

/**
 * This first call mainly gives the variables their types. Both are replaced before each test, so
 * people have to be taken from `as` inside a test.
 */
let { as, heard } = freshPlatform()
beforeEach(() => {
  ;({ as, heard } = freshPlatform())
})

const upload = (name: string, parent = '') => {
  const form = new FormData()
  form.append('files[]', new File(['Inhalt'], name))
  form.append('parent', parent)
  form.append('has_push', '1')
  return form
}
const names = async (person: ReturnType<typeof as>, path = '') =>
  (await person('GET', `/channels/cloud/5012/files?path=${path}`)).list.map((file) => file['name'])

it('shows what pupils hand in to their teacher, and to nobody else', async () => {
  const anna = as('anna')
  const ben = as('ben')
  const cem = as('cem')
  const wanted = { name: 'Abgabe', is_protected_folder: true }
  const { data } = await anna('POST', '/channels/cloud/5012/create-directory', wanted)
  await ben('POST', '/channels/cloud/5012/upload', upload('Ben.txt', data.uuid))
  await cem('POST', '/channels/cloud/5012/upload', upload('Cem.txt', data.uuid))
  // Anna made the protected folder and gets both files; Ben gets only his own. Promise.all keeps
  // the order of the people, so the first row is Anna's.
  expect(await Promise.all([anna, ben].map((person) => names(person, data.uuid)))).toEqual([
    ['Ben.txt', 'Cem.txt'],
    ['Ben.txt'],
  ])
  expect((await as('cora')('GET', '/channels/cloud/5012/files')).status).toBe(404)
  // Events can come later than the replies, hence the polling. The list has to match exactly: one
  // event for each upload, both to Anna.
  await expect.poll(() => heard.map(([channel]) => channel)).toEqual(['user.7', 'user.7'])
})

it('lets people change and delete what is theirs, with all that lies in it', async () => {
  const anna = as('anna')
  const ben = as('ben')
  const { data: folder } = await ben('POST', '/channels/cloud/5012/create-directory', { name: 'Fotos' })
  const [file] = (await ben('POST', '/channels/cloud/5012/upload', upload('eins.jpg', folder.uuid))).list
  // The file is named by its path, but new_path is only the new name: the file stays in /Fotos.
  const renamed = { path: '/Fotos/eins.jpg', new_path: 'zwei.jpg' }
  expect((await as('cem')('PUT', '/channels/cloud/5012/rename', renamed)).status).toBe(403)
  expect((await ben('PUT', '/channels/cloud/5012/rename', renamed)).data.meta['absolute_path']).toBe('/Fotos/zwei.jpg')
  // A folder moved into itself would hang on nothing but itself, so this is refused.
  const into = { files_uuid: [folder.uuid], parent: folder.uuid }
  expect((await ben('PUT', '/channels/cloud/5012/files/move', into)).status).toBe(422)
  await anna('DELETE', `/channels/cloud/5012/delete?files[]=${folder.uuid}`)
  expect((await ben('GET', `/channels/cloud/5012/files/${file!.uuid}`)).status).toBe(404)
  expect(await names(ben)).not.toContain('Fotos')
})

it('lists a folder by its uuid, in pages and in the wanted order', async () => {
  const anna = as('anna')
  const folder = (await anna('POST', '/channels/cloud/5012/create-directory', { name: 'Fotos' })).data.uuid
  for (const name of ['Bild 10', 'Bild 2', 'Anhang'])
    await anna('POST', '/channels/cloud/5012/create', { name, parent: folder })
  const names = async (query: string) =>
    (await anna('GET', `/channels/cloud/5012/files?file=${folder}&path=&limit=2&${query}`)).list.map(({ name }) => name)
  // Numbers in names count as numbers: Bild 2 comes before Bild 10, which plain text order would
  // turn round.
  expect(await names('page=1&order-by=name&order-dir=asc')).toEqual(['Anhang.docx', 'Bild 2.docx'])
  expect(await names('page=1&order-by=name&order-dir=desc')).toEqual(['Bild 10.docx', 'Bild 2.docx'])
  // Three files fill two pages, so page 3 is empty but no error. The search ignores case.
  expect([await names('page=3'), await names('page=1&search=bild 1')]).toEqual([[], ['Bild 10.docx']])
})
