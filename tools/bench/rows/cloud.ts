/*
 * Measures a cloud folder of 3,000 added files, first scrolling through it and then selecting all
 * of them, and after that the memory that chosen photos take. The files go into the sandbox's
 * records before a page opens, and a rewritten request brings them in one reply. Each folder
 * measurement opens the folder anew and closes its context afterwards, so that the next one does
 * not run beside it.
 */
import type { Page } from 'playwright-core'
import { createFile } from '../../../sandbox/records/file.ts'
import { hold, holdScrolling, holdTime } from '../hold.ts'
import { memory, sandbox, visit, workFor } from '../measures.ts'

const count = 3000
const photos = { number: 60, bytes: 4 * 1024 * 1024 }

/** Presses a button without looking through thousands of rows. */
const press = (page: Page, selector: string) =>
  page.evaluate((wanted) => document.querySelector<HTMLButtonElement>(wanted)!.click(), selector)

const details = { cloud_id: 5012, user_id: 7, created_at: '2027-01-08 12:00:00.000' }
for (let id = 0; id < count; id++)
  sandbox.platform.files.push(createFile(100_000 + id, { ...details, name: `Bild ${id}.pdf` }))

/** A folder with all that a school's photographers have in it, loaded to its end. */
async function openLongFolder(): Promise<Page> {
  const page = await visit('/cloud', 'anna')
  // The page asks for 12 files at a time; with limit=6000 there is no need to scroll to the end
  // first.
  await page.route('**/files?*', (route) =>
    route.continue({
      url: route
        .request()
        .url()
        .replace('limit=12', `limit=${count * 2}`),
    }),
  )
  await page.goto('/cloud/files/12')
  // Counting from zero, this is the 3,001st row: the folder must show at least one more file than
  // were added.
  await page.locator('.file-rows__row').nth(count).waitFor({ state: 'attached' })
  return page
}

const scrolled = await openLongFolder()
await holdScrolling(`slow frames while scrolling ${count} files, slow phone`, 5, scrolled)
await scrolled.context().close()

const folder = await openLongFolder()
// This press comes before the timing, which covers just the one in the selection bar.
await press(folder, '.list-actions > .btn')
await holdTime(`"select all" of ${count} files`, 100, () =>
  workFor(folder, () => press(folder, '.selection-bar button')),
)
await folder.context().close()

/** Chooses photos as a phone's picker hands them over. */
const choosePhotos = (page: Page) =>
  page.evaluate(({ number, bytes }) => {
    // An input takes only a FileList, which a script gets by way of a DataTransfer.
    const chosen = new DataTransfer()
    for (let index = 0; index < number; index++)
      chosen.items.add(new File([new Uint8Array(bytes).fill(index)], `${index}.jpg`, { type: 'image/jpeg' }))
    const input = document.querySelector<HTMLInputElement>('#cloud-upload')!
    input.files = chosen.files
    // Setting files from a script fires no event, so the page would not notice them.
    input.dispatchEvent(new Event('change'))
  }, photos)

const upload = await visit('/cloud/upload/file?channel_id=12', 'anna')
const before = await memory(upload)
await choosePhotos(upload)
await upload.getByText(`${photos.number - 1}.jpg`, { exact: true }).waitFor()
hold(`memory held by the previews of ${photos.number} photos`, (await memory(upload)) - before, 30, 'MB')
