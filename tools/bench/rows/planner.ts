/*
 * Measures the course table, its search and the change of class in the planner. The timing runs
 * inside the page, from the action until a selector matches or the number of rows changes, and one
 * frame longer. For this, each round must start from a state in which the awaited sign is not
 * there yet.
 */
import type { Page } from 'playwright-core'
import type { Router } from 'vue-router'
import { uuid } from '../../../sandbox/records/uuid.ts'
import { holdTime } from '../hold.ts'
import { visit } from '../measures.ts'

// The large school has 1,500 courses, 150 teachers and 6,000 lessons.
const school = `/management/${uuid('school', 5)}`
const desk = { viewport: { width: 1280, height: 900 } }

/**
 * Vue keeps its application on the element it is mounted on, which is the way to the router from
 * outside.
 */
type Mounted = Element & { __vue_app__: { config: { globalProperties: { $router: Router } } } }

/** From the beginning of something until the page shows what comes of it. */
const untilDrawn = <Given>(page: Page, begin: (given: Given) => void, given: Given, shown: string): Promise<number> =>
  page.evaluate(
    `(async () => {
      const frame = () => new Promise(requestAnimationFrame)
      const began = performance.now()
      ;(${String(begin)})(${JSON.stringify(given)})
      while (!document.querySelector(${JSON.stringify(shown)})) await frame()
      await frame()
      return performance.now() - began
    })()`,
  )

/** The school plans elsewhere, so that there are no tabs to press. */
const openTab = (entity: string) =>
  void (document.querySelector('[data-v-app]') as Mounted).__vue_app__.config.globalProperties.$router.push({
    params: { entity },
  })
/**
 * Reaches the page as source text through untilDrawn, so it can use its parameter and the page's
 * globals, but no names of this module.
 */
const choose = (name: string) =>
  [...document.querySelectorAll<HTMLElement>('[role=option]')].find((one) => one.textContent?.trim() === name)!.click()

/** The browser's own event, with all that follows until the rows are drawn. */
const typed = (page: Page, text: string) =>
  page.evaluate(async (value) => {
    const frame = () => new Promise<number>(requestAnimationFrame)
    const field = document.querySelector<HTMLInputElement>('input[type=search]')!
    const rows = () => document.querySelectorAll('tbody tr').length
    // The end is a changed number of rows: a text that finds as many as the one before would wait
    // forever.
    const before = rows()
    const began = performance.now()
    field.value = value
    // A value set by script fires no event of its own.
    field.dispatchEvent(new Event('input', { bubbles: true }))
    while (rows() === before) await frame()
    await frame()
    return performance.now() - began
  }, text)

const courses = await visit(`${school}/basedata/holiday`, 'hugo', desk)
const row = (number: number) => `tbody tr:nth-child(${number})`
const openCourses = async (last: string) => {
  // Leaves the courses first and waits until there is no 20th row; otherwise the old table would
  // match at once and the time would be near zero.
  await untilDrawn(courses, openTab, 'holiday', `body:not(:has(${row(20)}))`)
  return untilDrawn(courses, openTab, 'course', last)
}
await holdTime('the table of 1,500 courses fills the window', 100, () => openCourses(row(40)))
await holdTime('and has its last row, below', 300, () => openCourses(row(1500)))
/**
 * Alternates so that each round changes the result, with one text for each of the rounds 0 to 4.
 */
const searched = ['s', 'sp', 's', 'sp', 's']
await holdTime('a key in their search', 50, (round) => typed(courses, searched[round]!))

const planner = await visit(`${school}/timetable/grades/501`, 'hugo', desk)
const classes = ['Bau 2', 'Holz 3', 'IT 1', 'Metall 2', 'Pflege 3']
await planner.locator('.planned-lesson').first().waitFor()
await holdTime('the week of another class is drawn in the planner', 100, async (round) => {
  await planner.getByRole('combobox', { name: 'Stundenplan von' }).click()
  // The new week counts as drawn when the grid no longer holds this lesson of the old one.
  const first = await planner.locator('.planned-lesson').first().getAttribute('id')
  return untilDrawn(planner, choose, classes[round]!, `.planner-grid:not(:has(#${first}))`)
})
