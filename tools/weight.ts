import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { languages } from './read-texts.ts'

const texts = new RegExp(`/(texts-|privacy\\.)?(${languages().join('|')})-[\\w-]+\\.js$`)

/** The JavaScript that a page has loaded since it was opened, in KiB as it travels. Texts of the catalogue don't count. */
export async function scriptWeight(page: Page): Promise<number> {
  const loaded = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname),
  )
  const scripts = [...new Set(loaded)].filter((path) => path.endsWith('.js') && !texts.test(path))
  const bytes = scripts.map((path) => gzipSync(readFileSync(`dist${path}`)).length)
  return bytes.reduce((sum, size) => sum + size, 0) / 1024
}

/** What old phones can take, in KiB. */
export const weightBudget = { signInPage: 150, firstScreen: 280 }
