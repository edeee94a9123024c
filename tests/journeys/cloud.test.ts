/*
 * Takes the cloud through handing in, tidying up, dropping and editing files, with the pages on
 * one side and the sandbox's own list of files on the other. The helpers work the menus by name,
 * while `stored` reads what has really been kept, whatever a page shows. Several steps are pressed
 * twice, interrupted or done while a colleague adds a file, and the stored list then shows whether
 * something was lost, doubled or moved by mistake.
 */
import { expect, it } from 'vitest'
import type { Page } from 'playwright-core'
import { clock } from '../../sandbox/clock.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

/**
 * Not a real picture, just 200,000 bytes filled with the name, so files of different names also
 * differ in content.
 */
const photo = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.alloc(200_000, name) })
const fileMenu = async (page: Page, name: string, entry: string) => {
  await page.getByRole('button', { name: `Cloud, Aktionen: ${name}`, exact: true }).click()
  await page.getByRole('menuitem', { name: entry }).click()
}
const add = async (page: Page, what: string) => {
  // Without `exact` the menus of the single files would match too, as their names begin with the
  // same words.
  await page.getByRole('button', { name: 'Cloud, Aktionen', exact: true }).click()
  await page.getByRole('menuitem', { name: what }).click()
}
/**
 * A file's menu button contains the file's name as well, so only the exact name finds the file
 * itself.
 */
const entry = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/** Scrolls down to a file of a later page. */
async function reach(page: Page, name: string) {
  // Each round scrolls once more and counts again, because the next page of files is loaded only
  // on the way down.
  await expect
    .poll(async () => {
      // The wheel moves what lies under the pointer, so the pointer has to be over the list.
      await page.mouse.move(200, 500)
      await page.mouse.wheel(0, 2000)
      return entry(page, name).count()
    })
    .toBe(1)
}
const stored = (pattern: RegExp) => sandbox.platform.files.filter(({ name }) => pattern.test(name))

it('takes what pupils hand in until the deadline, and shows it to their teacher alone', async () => {
  const [anna, ben, cem] = await signIn('anna', 'ben', 'cem')
  await anna.goto('/cloud')
  await expectNoBarriers(anna)
  await anna.getByRole('searchbox').fill('Klasse 7b')
  await entry(anna, 'Klasse 7b').click()
  await add(anna, 'Ordner erstellen')
  await anna.getByLabel('Name des Ordners').fill('Herbarium')
  await anna.getByText('Abgabeordner', { exact: true }).click()
  await anna.getByRole('switch', { name: 'Abgabe bis' }).check({ force: true })
  await expectNoBarriers(anna)
  // The second click must not make a second folder, which the count below checks.
  await anna.getByRole('button', { name: 'Ordner erstellen' }).dblclick()
  await entry(anna, 'Herbarium').click()
  await anna.getByText('Uploads möglich bis').waitFor()
  expect(stored(/^Herbarium/)).toHaveLength(1)

  for (const [pupil, name] of [
    [ben, 'Ahorn'],
    [cem, 'Buche'],
  ] as const) {
    await pupil.goto('/cloud/files/12')
    await entry(pupil, 'Herbarium').click()
    await pupil.getByRole('button', { name: 'Dateien hochladen' }).click()
    await pupil.locator('#cloud-upload').setInputFiles([1, 2, 3].map((count) => photo(`${name} ${count}.png`)))
    await expectNoBarriers(pupil)
    if (pupil === ben) {
      // the line breaks while the photos are on their way
      expectErrors(/ERR_/)
      // Breaks only the first upload; the same photos go through when the button is pressed again.
      await pupil.route('**/upload', (route) => route.abort('connectionreset'), { times: 1 })
      await pupil.getByRole('button', { name: 'Dateien hochladen' }).click()
      await pupil
        .getByText(/erneut probieren/)
        .first()
        .waitFor()
      // A broken upload must leave nothing behind, not even some of the three photos.
      expect(stored(/^Ahorn/)).toHaveLength(0)
    }
    // nobody needs to hear of it
    await pupil.getByRole('switch', { name: 'Push-Benachrichtigung' }).uncheck({ force: true })
    await pupil.getByRole('button', { name: 'Dateien hochladen' }).dblclick()
    await entry(pupil, `${name} 3.png`).waitFor()
  }
  // Three and not six, in spite of the failed attempt and the double click.
  expect(stored(/^Ahorn/)).toHaveLength(3)
  // Cem's list has loaded by now, since his own third photo was waited for. Zero therefore means
  // hidden and not merely late.
  expect(await entry(cem, 'Ahorn 1.png').count()).toBe(0)

  await anna.reload()
  await entry(anna, 'Ahorn 1.png').waitFor()
  // Listening starts together with the click; a download that began earlier would be missed.
  const [download] = await Promise.all([
    anna.waitForEvent('download'),
    anna.getByRole('button', { name: /Ordner herunterladen/ }).click(),
  ])
  expect(download.suggestedFilename()).toBe('Herbarium.zip')

  // Three days on is past the deadline that the form had suggested. The sandbox's clock moves, so
  // the refusal has to come from there as a 422.
  clock.move(new Date(Date.now() + 3 * 24 * 60 * 60 * 1000))
  expectErrors(/422/)
  await add(ben, 'Datei hochladen')
  await ben.locator('#cloud-upload').setInputFiles([photo('Ahorn zu spät.png')])
  await ben.getByRole('button', { name: 'Dateien hochladen' }).click()
  await ben.getByText('Die Zeit für die Abgabe ist vorbei.').waitFor()
  // The photo has to stay in the form after the refusal, although it is not stored.
  await ben.getByText('Ahorn zu spät.png', { exact: true }).waitFor()
  expect(stored(/zu spät/)).toHaveLength(0)
})

it('puts a shelf in order while a colleague uses it too', async () => {
  const [anna, ben] = await signIn('anna', 'ben')
  const names = Array.from({ length: 20 }, (_, index) => `Blatt ${index + 1}.png`)
  await anna.goto('/cloud/files/12')
  await add(anna, 'Datei hochladen')
  await anna.locator('#cloud-upload').setInputFiles(names.map(photo))
  await anna.getByRole('button', { name: 'Dateien hochladen' }).click()
  await entry(anna, 'Blatt 1.png').waitFor()
  await add(anna, 'Ordner erstellen')
  await anna.getByLabel('Name des Ordners').fill('Arbeitsblätter')
  await anna.keyboard.press('Enter')
  await entry(anna, 'Arbeitsblätter').waitFor()

  await anna.getByRole('searchbox').fill('Blatt ')
  // The folder does not match the search, so its going shows that the list is filtered and `Alle
  // auswählen` will not take it along.
  await entry(anna, 'Deutsch').waitFor({ state: 'detached' })
  await reach(anna, 'Blatt 20.png')
  await anna.getByRole('button', { name: 'Auswählen', exact: true }).click()
  await anna.getByRole('button', { name: 'Alle auswählen' }).click()
  await expectNoBarriers(anna)

  await ben.goto('/cloud/files/12')
  await add(ben, 'Datei hochladen')
  // This name matches Anna's search too, but it comes after her selection and must not be moved
  // with it.
  await ben.locator('#cloud-upload').setInputFiles([photo('Blatt von Ben.png')])
  await ben.getByRole('button', { name: 'Dateien hochladen' }).click()
  await reach(ben, 'Blatt von Ben.png')

  await anna.getByRole('button', { name: 'Verschieben' }).click()
  const picker = anna.getByRole('dialog')
  await picker.getByRole('button', { name: /^Arbeitsblätter/ }).click()
  await expectNoBarriers(anna)
  await picker.getByRole('button', { name: 'Hierher verschieben' }).dblclick()
  await entry(anna, 'Blatt 1.png').waitFor({ state: 'detached' })
  const [shelf] = stored(/^Arbeitsblätter$/)
  const moved = stored(/^Blatt /).filter(({ parent_id }) => parent_id === shelf!.uuid)
  // Both sides are sorted because the order of moving does not matter; the exact list also shows
  // that Ben's file stayed where it was.
  expect(moved.map(({ name }) => name).sort()).toEqual([...names].sort())

  // it has a search too
  await picker.waitFor({ state: 'hidden' })
  await anna.getByRole('searchbox').fill('')
  await entry(anna, 'Arbeitsblätter').click()
  await fileMenu(anna, 'Blatt 1.png', 'Umbenennen')
  // Only the name is typed, and the ending has to survive: `Deckblatt` becomes `Deckblatt.png`.
  await anna.getByRole('textbox', { name: /Umbenennen/ }).fill('Deckblatt')
  await anna.getByRole('button', { name: 'Okay' }).click()
  await entry(anna, 'Deckblatt.png').waitFor()
  await fileMenu(anna, 'Blatt 2.png', 'Löschen')
  // the question takes the focus, so Enter answers it
  await anna.getByRole('dialog').locator('button:focus', { hasText: 'Löschen' }).press('Enter')
  await entry(anna, 'Blatt 2.png').waitFor({ state: 'detached' })
  // Twenty sheets and Ben's make 21, less the deleted one; the renamed sheet still counts.
  expect(stored(/^Blatt|^Deckblatt/)).toHaveLength(20)

  await fileMenu(anna, 'Deckblatt.png', 'Details')
  await anna.getByText('/Arbeitsblätter/Deckblatt.png').waitFor()
  await expectNoBarriers(anna)
})

it('takes files that are dropped, and hands a document to the office editor', async () => {
  const [anna] = await signIn('anna')
  await anna.goto('/cloud/files/12')
  await entry(anna, 'Deutsch').waitFor()
  const drop = async (name: string) => {
    // A `DataTransfer` cannot be copied out of the page, so only a handle to it is kept, and all
    // three events carry the same object.
    const dataTransfer = await anna.evaluateHandle((called) => {
      const dropped = new DataTransfer()
      dropped.items.add(new File([new Uint8Array(600_000)], called))
      return dropped
    }, name)
    for (const event of ['dragenter', 'dragover', 'drop']) await anna.dispatchEvent('body', event, { dataTransfer })
    await anna.getByRole('button', { name: 'Hochladen', exact: true }).click()
  }
  // it would take long, and is refused in the end
  sandbox.platform.rules.push({ method: 'POST', path: '/channels/cloud/*', status: 503, delay: 15_000, times: 1 })
  await drop('Aus Versehen.txt')
  await anna.getByRole('progressbar', { name: 'Datei hochladen' }).waitFor()
  await expectNoBarriers(anna)
  // Waiting starts before the cancel button is pressed. The failed request shows that the upload
  // was really broken off, not just hidden.
  const ended = anna.waitForEvent('requestfailed', (request) => request.url().endsWith('/upload'))
  await anna.getByRole('button', { name: 'Abbrechen' }).click()
  await ended
  await anna.getByRole('progressbar').waitFor({ state: 'detached' })
  // The rule was meant for one request, so this upload is not held up.
  await drop('Liste.txt')
  await entry(anna, 'Liste.txt').waitFor()
  expect(stored(/^Aus Versehen|^Liste/).map(({ name }) => name)).toEqual(['Liste.txt'])

  await add(anna, 'Datei erstellen')
  await anna.getByLabel('Dateiname').fill('Protokoll')
  await anna.keyboard.press('Enter')
  await entry(anna, 'Protokoll.docx').waitFor()
  const [editor] = await Promise.all([
    anna.context().waitForEvent('page'),
    fileMenu(anna, 'Protokoll.docx', 'Inhalt bearbeiten'),
  ])
  await editor.getByText('access_token').waitFor()
  // The editor opens in a page of its own and must leave Anna's folder where it was.
  expect(anna.url()).toContain('/cloud/files/12')
})
