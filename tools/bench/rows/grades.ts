/*
 * Measures how long a dialog takes to list 500 pupils of one class. It moves the sandbox's clock
 * to July and gives the browser the same time, then puts the pupils into one class directly in the
 * sandbox's records. Each round opens the dialog, waits for the last row and closes it again
 * outside the timing.
 */
import { clock } from '../../../sandbox/clock.ts'
import { schoolYearStart } from '../../../sandbox/records/school.ts'
import { uuid } from '../../../sandbox/records/uuid.ts'
import { LARGE } from '../../../sandbox/school/large.ts'
import { holdTime } from '../hold.ts'
import { sandbox, visit, workFor } from '../measures.ts'

// Months count from zero, so 6 is July: the fifth, at ten o'clock.
clock.move(new Date(schoolYearStart(1), 6, 5, 10))
const page = await visit('/favicon.svg', 'hugo')
await page.clock.setFixedTime(clock.today())
await page.goto(`/management/${uuid('school', LARGE)}/grade-upgrade`)
const edit = page.locator('.grade-row .edit button').first()
await edit.waitFor()

const { people, grades } = sandbox.platform
const [first] = grades.filter(({ school_id }) => school_id === LARGE)
const pupils = people.filter(({ type, school_id }) => type === 'STUDENT' && school_id === LARGE)
// The wait for row 499 below, the 500th, relies on these 500 pupils.
for (const pupil of pupils.slice(0, 500)) pupil.grade_id = first!.id

await holdTime('the pupils of a class of 500, each with a new class to choose', 300, async () => {
  const time = await workFor(page, async () => {
    await edit.click()
    await page.locator('.pupil-row').nth(499).waitFor({ state: 'attached' })
  })
  await page.getByRole('button', { name: 'Abbrechen' }).click()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  return time
})
