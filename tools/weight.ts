import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { languages } from './read-texts.ts'

const texts = new RegExp(`/(texts-)?(${languages().join('|')})-[\\w-]+\\.js$`)

/**
 * The JavaScript files that a page has loaded since it was opened. Texts of the catalogue don't count, nor does the list for
 * the next screens, which comes after the first one.
 */
export async function scriptsOf(page: Page): Promise<string[]> {
  const loaded = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => new URL(name).pathname),
  )
  return [...new Set(loaded)].filter((path) => path.endsWith('.js') && !texts.test(path) && !path.includes('/screens-'))
}

/** What they weigh as they travel, in KiB. */
export async function scriptWeight(page: Page): Promise<number> {
  const bytes = (await scriptsOf(page)).map((path) => gzipSync(readFileSync(`dist${path}`)).length)
  return bytes.reduce((sum, size) => sum + size, 0) / 1024
}

/** What old phones can take, in KiB, and in how many files: each may cost a trip of its own. */
export const weightBudget = { signInPage: 123, firstScreen: 260, files: 50 }
