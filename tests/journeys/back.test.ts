import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { uuid } from '../../sandbox/records/uuid.ts'
import { signIn } from '../support/journey.ts'

const school = `/management/${uuid('school', 3)}`
const button = (name: string | RegExp) => (page: Page) => page.getByRole('button', { name }).first().click()
const entry = (name: string) => (page: Page) => page.getByRole('menuitem', { name }).click()
const picture = (page: Page) => page.getByRole('article').locator('button:has(img[loading])').first().click()

const layers = (page: Page) => page.locator('[role=dialog], .pswp, .dropdown-menu.show').filter({ visible: true })
const address = (page: Page) => page.evaluate(() => location.pathname + location.search)

it.each<[who: string, at: string, ...presses: ((page: Page) => Promise<void>)[]]>([
  ['anna', '/channels', button('Menü')],
  ['anna', '/channels', button('Neu erstellen')],
  ['anna', '/channels/12/chat', button('Chat-Aktionen'), entry('Umfrage')],
  ['anna', '/news', picture],
  ['anna', '/settings/7', button(/^E-Mail/)],
  ['anna', '/cloud/files/12', button(/^Cloud, Aktionen: /)],
  ['anna', '/cloud/files/12', button(/^Cloud, Aktionen: /), entry('Verschieben')],
  ['cora', '/sicknotes/2/overview/', button('Neue Krankmeldung')],
  ['ada', `${school}/users/users`, button('Klassen: Alle')],
  ['ada', `${school}/users/users`, button('Menü öffnen oder schließen')],
  ['ada', `${school}/basedata/teacher`, button('Lehrkräfte hinzufügen')],
] as const)(
  'closes by one step back what %s has opened over %s, and leaves by the next',
  async (who, at, ...presses) => {
    const [page] = await signIn(who)
    await page.goto('/more')
    await page.goto(at)
    for (const press of presses) await press(page)
    await expect.poll(() => layers(page).count()).toBe(1)
    const opened = await page.evaluate(() => performance.timeOrigin)
    await page.goBack()
    await expect.poll(() => layers(page).count()).toBe(0)
    expect(await address(page)).toBe(at)
    expect(await page.evaluate(() => performance.timeOrigin)).toBe(opened)
    await page.goBack()
    await expect.poll(() => address(page)).toBe('/more')
  },
)

it('asks before a step back loses what somebody has written, and takes another one for a no', async () => {
  const [cora, anna] = await signIn('cora', 'anna')
  await cora.goto('/more')
  await cora.goto('/sicknotes/2/overview/')
  await button('Neue Krankmeldung')(cora)
  await cora.getByRole('button', { name: /^Emma Keller/ }).click()
  const reason = cora.getByLabel('Begründung')
  await reason.fill('Fieber')
  await cora.getByRole('dialog').getByRole('button', { name: /^Bis/ }).click()
  await expect.poll(() => layers(cora).count()).toBe(2)
  for (const left of [1, 2, 1, 2]) {
    await cora.goBack()
    await expect.poll(() => layers(cora).count()).toBe(left)
    expect(await reason.inputValue()).toBe('Fieber')
  }
  await cora.getByRole('dialog').last().getByRole('button', { name: 'Verwerfen' }).click()
  await expect.poll(() => layers(cora).count()).toBe(0)
  await cora.goBack()
  await expect.poll(() => address(cora)).toBe('/more')

  // the address has this one
  await anna.goto('/channels')
  await button('Neu erstellen')(anna)
  await button(/Termin/)(anna)
  const title = anna.getByRole('dialog').getByRole('textbox').first()
  await title.fill('Elternabend')
  for (const left of [2, 1, 2]) {
    await anna.goBack()
    await expect.poll(() => layers(anna).count()).toBe(left)
    expect(await title.inputValue()).toBe('Elternabend')
  }
  await anna.getByRole('dialog').last().getByRole('button', { name: 'Verwerfen' }).click()
  await expect.poll(() => layers(anna).count()).toBe(0)
  expect(await address(anna)).toBe('/channels')
})
