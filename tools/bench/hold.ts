import type { Page } from 'playwright-core'
import { median, slow, slowFrames, visit } from './measures.ts'

/** What the fixed work takes on the machine for which the budgets are written, in milliseconds. */
const usual = 16

/** Draws the same rows by hand, as quickly as a browser can, and tells the milliseconds. */
export function drawRows(count: number): number {
  const from = performance.now()
  document.body.innerHTML = ''
  const list = document.body.appendChild(document.createElement('ul'))
  for (let row = 0; row < count; row++) {
    const item = list.appendChild(document.createElement('li'))
    item.style.cssText = 'display: flex; gap: 8px; padding: 12px; border-bottom: 1px solid'
    for (const text of [`${row}`, 'Klasse 7b', 'Bitte Turnbeutel mitbringen', '12:45'])
      item.appendChild(document.createElement('span')).textContent = text
  }
  void list.offsetHeight
  return performance.now() - from
}

const plain = await visit('about:blank')
// its first tries take twice as long, which would make everything beside them look quick
for (let time = 0; time < 20; time++) await plain.evaluate(drawRows, 500)
/** The milliseconds that this machine takes for it now: others may be busy on it. */
async function fixedWork(): Promise<number> {
  const times: number[] = []
  for (let time = 0; time < 3; time++) times.push(await plain.evaluate(drawRows, 500))
  return median(times)
}

let failures = 0
export const failed = () => failures > 0

const figure = (value: number) => value.toFixed(Math.abs(value) < 10 ? 1 : 0)

function print(what: string, isHeld: boolean, found: string, wanted: string): void {
  if (!isHeld) failures++
  console.log(`${isHeld ? '✓' : '✗'} ${what.padEnd(60)}${found.padStart(20)}  of ${wanted}`)
}

/** Holds what is the same on every machine: a weight, a number, a share. */
export const hold = (what: string, measured: number, budget: number, unit: string): void =>
  print(what, measured <= budget, `${figure(measured)} ${unit}`, `${figure(budget)} ${unit}`)

/**
 * Holds the time of something, in milliseconds, of which the middle of several tries counts. A quick machine has less time
 * than a slow or busy one: what counts is how often the fixed work could have been done meanwhile.
 */
export async function holdTime(
  what: string,
  budget: number,
  measure: (round: number) => Promise<number>,
  { tries = 5, yardstick = fixedWork, yardstickTakes = usual } = {},
): Promise<void> {
  const times: number[] = []
  const ratios: number[] = []
  for (let round = 0; round < tries; round++) {
    const before = await yardstick()
    const time = await measure(round)
    times.push(time)
    ratios.push(time / before)
  }
  const ratio = median(ratios)
  const allowed = budget / yardstickTakes
  const found = `${figure(median(times))} ms, ratio ${ratio.toFixed(2)}`
  print(what, ratio <= allowed, found, `${allowed.toFixed(2)} (${figure(budget)} ms)`)
}

/** Holds the share of slow frames while a long page scrolls on a slow phone, beyond those of a plain page. */
export async function holdScrolling(what: string, budget: number, page: Page): Promise<void> {
  const list = await visit('about:blank')
  await list.evaluate(drawRows, 2000)
  await Promise.all([slow(list), slow(page)])
  const shares: number[] = []
  for (let time = 0; time < 3; time++) shares.push((await slowFrames(page)) - (await slowFrames(list)))
  await list.context().close()
  hold(what, Math.max(0, median(shares)), budget, '%')
}
