/*
 * Uses the timetable as a pupil, a teacher, a mother and people who have none yet, also without a
 * network. The helpers look only into the active slide, and most steps wait for a lesson there
 * before they go on. Changes on the school's side are made directly in the sandbox, and the page
 * has to find out about them.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { cancelNext } from '../../sandbox/records/lesson.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn, signInHere, visit } from '../support/journey.ts'

const DAY = 24 * 3600e3
const shownPage = '.active-slide'
const lessonsOf = (page: Page) => page.locator(`${shownPage} .timetable-cell`)
/**
 * `allTextContents` does not wait and gives an empty list when nothing is drawn, so callers wait
 * for a lesson first or poll.
 */
const datesOf = (page: Page) => page.locator(`${shownPage} .time-grid-header .number`).allTextContents()

it('shows a pupil his lessons without a network, and what is cancelled as soon as the line is back', async () => {
  expectErrors(/ERR_INTERNET_DISCONNECTED|ERR_FAILED/)
  const ben = await visit({ serviceWorkers: 'allow' })
  await signInHere(ben, 'ben')
  await ben.goto('/timetable')
  await lessonsOf(ben).first().waitFor()
  await expectNoBarriers(ben)
  await ben.evaluate(() => navigator.serviceWorker.ready)
  // The worker must be active and the requests finished before the line is cut, or there might be
  // nothing to show offline.
  await ben.waitForLoadState('networkidle')

  await ben.context().setOffline(true)
  // Cancelled in the sandbox while the browser is offline, so the page cannot know of it yet.
  const { lesson } = cancelNext(sandbox.platform, 8)!
  // The last five digits count days since 1970 began: a remainder of 31 gives 1970-02-01. The
  // visit below thus opens the week with the cancelled lesson.
  const day = new Date((lesson % 100_000) * DAY).toISOString().slice(0, 10)
  await ben.goto(`/timetable/users/8?startDate=${day}`)
  await lessonsOf(ben).first().waitFor()
  const dropped = ben.locator(`${shownPage} .timetable-cell.dropped`)
  // Other lessons may be dropped already, so the count is compared with this one and not with
  // zero.
  const before = await dropped.count()
  await ben.getByText('Kein aktueller Stundenplan').waitFor()
  await expectNoBarriers(ben)
  await ben.getByRole('button', { name: 'Abbrechen' }).click()
  await ben.getByRole('button', { name: 'Stundenplan neu laden' }).waitFor()

  await ben.context().setOffline(false)
  // Nothing is clicked after the line is back: the page has to fetch the change on its own, and
  // exactly one more lesson is dropped.
  await expect.poll(() => dropped.count()).toBe(before + 1)
  expect(await ben.getByRole('button', { name: 'Stundenplan neu laden' }).count()).toBe(0)
})

it('takes a teacher through the weeks, into a lesson, and to the timetables of others', async () => {
  const [anna] = await signIn('anna')
  await anna.setViewportSize({ width: 1280, height: 800 })
  await anna.goto('/timetable')
  await lessonsOf(anna).first().waitFor()
  const start = await datesOf(anna)
  // Waits until the dates differ from those before the click. Without that, a quick second turn
  // could start from a page that has not changed yet.
  const turn = async (name: 'Weiterblättern' | 'Zurückblättern') => {
    const before = await datesOf(anna)
    await anna.getByRole('button', { name, exact: true }).click()
    await expect.poll(() => datesOf(anna)).not.toEqual(before)
  }
  // Three weeks on and three back must end at the dates of the start, without skipping or
  // repeating one.
  for (let week = 0; week < 3; week++) await turn('Weiterblättern')
  for (let week = 0; week < 3; week++) await turn('Zurückblättern')
  expect(await datesOf(anna)).toEqual(start)

  await lessonsOf(anna).first().click()
  const lesson = anna.getByRole('dialog', { name: 'Deutsch' })
  await lesson.waitFor()
  await expectNoBarriers(anna)
  // Turning the page has to close the dialog too, as its lesson is no longer in view.
  await turn('Weiterblättern')
  await lesson.waitFor({ state: 'detached' })

  await lessonsOf(anna).first().click()
  // Fits a class such as '7b' or '10a'. The button looked for after that may also write it as
  // '7B', hence its `i`.
  await lesson.getByRole('button', { name: /^\d+[a-d]$/ }).click()
  await anna.getByRole('button', { name: 'Mein Stundenplan' }).waitFor()
  await anna.getByRole('button', { name: /^\d+[a-d]$/i }).click()
  await anna.getByRole('button', { name: 'Räume' }).click()
  await anna.getByRole('button', { name: /^101/ }).click()
  // The entry in the list only had to begin with 101, while the button for the chosen room carries
  // nothing else.
  await anna.getByRole('button', { name: '101', exact: true }).waitFor()
  await expect.poll(() => anna.evaluate(() => location.pathname)).toMatch(/bookables/)
  await expectNoBarriers(anna)
  await anna.getByRole('button', { name: 'Mein Stundenplan' }).click()
  await anna.getByRole('button', { name: 'WEB', exact: true }).waitFor()
})

it('lets a mother change between her children, and helps those who have no timetable', async () => {
  // The pages come in the order of the names.
  const [cora, pia, rolf] = await signIn('cora', 'pia', 'rolf')
  await cora.goto('/timetable')
  await cora.getByRole('button', { name: /^Ben, 7b/i }).click()
  await cora.getByRole('button', { name: /^Emma Keller/ }).click()
  await cora.getByRole('button', { name: /^Emma, 9a/i }).waitFor()
  await lessonsOf(cora).first().waitFor()
  await expectNoBarriers(cora)

  // Two reasons for having no timetable, each with its own way out: Rolf is offered to add a
  // child, Pia to choose a class.
  await rolf.goto('/timetable')
  await rolf.getByRole('button', { name: 'Kind hinzufügen' }).waitFor()
  await expectNoBarriers(rolf)

  await pia.goto('/timetable')
  await pia.getByRole('button', { name: 'Klasse auswählen' }).waitFor()
  await expectNoBarriers(pia)
  await pia.getByRole('button', { name: 'Klasse auswählen' }).click()
  await pia.getByRole('combobox').click()
  await pia.getByRole('option', { name: '7b' }).click()
  await expectNoBarriers(pia)
  await pia.getByRole('button', { name: 'Speichern' }).click()
  await lessonsOf(pia).first().waitFor()
})

it('asks a pupil for her courses, lets her change her mind, and says what the school refuses', async () => {
  expectErrors(/422/)
  const [emma] = await signIn('emma')
  await emma.goto('/timetable')
  await emma.getByRole('button', { name: 'Kurse auswählen' }).click()
  await emma.getByRole('button', { name: 'Los geht’s!' }).click()
  await emma.getByRole('button', { name: /^Latein/ }).waitFor()
  await expectNoBarriers(emma)
  await emma.getByRole('button', { name: /^Latein/ }).click()
  await emma.getByRole('heading', { name: /Letzter Check/ }).waitFor()
  // After going back she takes Spanish, and then ticks Latin again in the last check. Both are now
  // chosen, which the school refuses for being at the same time.
  await emma.getByRole('button', { name: 'Zurück' }).click()
  await emma.getByRole('button', { name: /^Spanisch/ }).click()
  await emma.getByRole('checkbox', { name: /^Latein/ }).click()
  await emma.getByRole('button', { name: 'Kurse speichern' }).click()
  await emma.getByText('Zwei dieser Kurse sind zur selben Zeit.').waitFor()
  await expectNoBarriers(emma)
  // Clears the tick for Latin, so only Spanish is left and saving succeeds.
  await emma.getByRole('checkbox', { name: /^Latein/ }).click()
  await emma.getByRole('button', { name: 'Kurse speichern' }).click()
  await emma.getByRole('link', { name: 'Zum Stundenplan' }).click()
  await lessonsOf(emma).first().waitFor()
  // `count` does not wait, so the lessons must be there first.
  expect(await emma.getByText('Welche Kurse hast du?').count()).toBe(0)
})
