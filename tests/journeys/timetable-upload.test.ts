/*
 * Uploads timetable files by hand as a school's user, with a wrong ending, a stray drop and a
 * refused token on the way, then follows the processing, and finally looks at the tools that staff
 * have. `choose` supplies the files without a disk, and the sandbox's `received` shows with which
 * tokens they were sent.
 */
import { expect, it } from 'vitest'
import type { Page } from 'playwright-core'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

const school = `/management/${uuid('school', 5)}`
const wide = { width: 1280, height: 800 }

async function choose(page: Page, title: string, ...names: string[]) {
  const row = page.locator('.file-input').filter({ hasText: title })
  // Listening begins together with the click. If it began afterwards, the event could already have
  // passed.
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    row.getByRole('button', { name: 'Dateien wählen' }).click(),
  ])
  // Content and type are the same for each file, so 'plan.pdf' can be turned down only for its
  // name.
  await chooser.setFiles(names.map((name) => ({ name, mimeType: 'text/xml', buffer: Buffer.from('<plan/>') })))
}

it('takes the file of a timetable program, also from a service that wants its own token, and follows it', async () => {
  expectErrors(/403/)
  const [hugo] = await signIn('hugo')
  await hugo.setViewportSize(wide)
  await hugo.goto(`${school}/web-interface/automatic-upload`)
  await hugo.getByRole('link', { name: 'Programm herunterladen' }).waitFor()
  await expectNoBarriers(hugo)

  await hugo.getByRole('link', { name: 'Von Hand' }).click()
  const upload = hugo.getByRole('button', { name: 'Hochladen' })
  await choose(hugo, 'Aktuellen Stundenplan', 'plan.pdf')
  await hugo.getByText('mit der Endung .xml').waitFor()
  expect(await upload.isDisabled()).toBe(true)
  await expectNoBarriers(hugo)
  // whoever closes the browser's window without a choice can open it again
  await hugo.getByRole('button', { name: 'Dateien wählen' }).first().click()
  await choose(hugo, 'Aktuellen Stundenplan', 'plan.xml')
  await choose(hugo, 'Vertretungsplan-Ordner', 'Vertretungsplan Schüler7a.xml', 'Vertretungsplan Schüler7b.xml')
  await hugo.getByText('2 files', { exact: true }).waitFor()
  // a file that misses its place must not take that of the page
  await hugo.evaluate(() => {
    const dataTransfer = new DataTransfer()
    dataTransfer.items.add(new File(['a'], 'a.txt'))
    const drop = new DragEvent('drop', { dataTransfer, bubbles: true, cancelable: true })
    // `dispatchEvent` returns false when a handler has called `preventDefault`. True means that
    // nobody did, and a browser would then leave the page for the file.
    if (document.body.dispatchEvent(drop)) throw new Error('The browser opens the file')
  })

  // With `times: 1` only the first upload is refused, so a second try can succeed.
  sandbox.platform.rules.push({ method: 'POST', path: '/timetable/upload/*', status: 403, times: 1 })
  await upload.click()
  await hugo.getByText('Hochgeladen. In der App').waitFor()
  await expectNoBarriers(hugo)
  const tries = sandbox.platform.received.filter(({ path }) => path.startsWith('/timetable/upload/'))
  // A repeat with the same token would leave one value in the set. Two show that another token was
  // used after the 403.
  expect(new Set(tries.map(({ headers }) => headers['authorization'])).size).toBe(2)

  await hugo.getByRole('link', { name: 'Automatisch' }).click()
  const waiting = hugo.getByText('Wir warten auf Ihren Stundenplan')
  await waiting.waitFor()
  await expectNoBarriers(hugo)
  // The notice has to vanish without a reload once the plan is processed.
  await waiting.waitFor({ state: 'detached' })

  // Resized in the open page, so the narrow layout is judged with the state reached so far.
  await hugo.setViewportSize({ width: 412, height: 823 })
  await expectNoBarriers(hugo)
  await hugo.getByRole('link', { name: 'Von Hand' }).click()
  await hugo.getByText('Indiware 6').waitFor()
  await expectNoBarriers(hugo)
})

it('gives staff the tools for uploads, and the planner of another maker all the room', async () => {
  const [olga] = await signIn('olga')
  await olga.setViewportSize(wide)
  await olga.goto(`${school}/web-interface/upload`)
  await olga.getByRole('button', { name: 'Weitere Möglichkeiten' }).click()
  await olga.getByRole('button', { name: 'Neu verarbeiten' }).waitFor()
  await expectNoBarriers(olga)
  await olga.getByRole('link', { name: 'Erweiterter Planer' }).click()
  const frame = olga.locator('iframe')
  await olga.frameLocator('iframe').getByRole('heading', { name: 'Stundenplaner' }).waitFor()
  // More than 720 of the 800 pixels. The heading inside the frame is awaited first, so that its
  // box is measured with content there.
  expect((await frame.boundingBox())!.height).toBeGreaterThan(wide.height * 0.9)
  await expectNoBarriers(olga)
})
