import type { Page } from 'playwright-core'
import { hold } from '../hold.ts'
import { held, visit } from '../measures.ts'

const tabs = ['News', 'Stundenplan', 'Chats', 'Cloud', 'Mehr']

/** As people do it all day, with a look into a chat. */
async function goRound(page: Page): Promise<void> {
  for (const name of tabs) {
    await page.getByRole('navigation').getByRole('link', { name }).first().click()
    await page.waitForTimeout(300)
    if (name !== 'Chats') continue
    await page.locator('a[href^="/channels/12/chat"]').click()
    await page.getByRole('log').waitFor()
    await page.goBack()
  }
}

const page = await visit('/more', 'anna')
for (let round = 0; round < 3; round++) await goRound(page)
const once = await held(page)
for (let round = 0; round < 10; round++) await goRound(page)
const later = await held(page)
// pictures come and go with some; a screen that stayed would have hundreds in each round
hold('elements left behind by 10 rounds through all tabs', later.nodes - once.nodes, 300, '')
hold('listeners left behind by them', later.jsEventListeners - once.jsEventListeners, 10, '')
