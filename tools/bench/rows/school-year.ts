/*
 * Measures how long a list of 500 unmatched people takes to appear. Made-up replies for the
 * import's status and its matches go into the sandbox's rules before the page opens. Each round
 * follows the link to the list, waits for its last entry and goes back.
 */
import { uuid } from '../../../sandbox/records/uuid.ts'
import { holdTime } from '../hold.ts'
import { sandbox, visit, workFor } from '../measures.ts'

const school = uuid('school', 3)
const matching = `/management/schools/${school}/csv-import`

/** Pupils of 20 classes who are not on the new list, every third with a suggestion. */
const rows = Array.from({ length: 500 }, (_, index) => {
  // Index 250 gives 5 + 2 = 7 and letter 250 % 4 = 2, so class 7c; five years with four letters
  // make the 20 classes.
  const grade = { shortcut: `${5 + Math.floor(index / 100)}${'abcd'[index % 4]}` }
  const person = { firstname: 'Kim', lastname: `Nummer ${index}`, grade, meta: { displayname: `Kim Nummer ${index}` } }
  // Indexes 0, 3, … 498 get a suggestion, which makes the 167 that the status reports.
  const csv_user = index % 3 ? null : { ...person, uuid: String(index), user: null }
  return { user: { ...person, id: index, type: 'STUDENT' }, action: csv_user ? 'SUGGEST' : 'DELETE', csv_user }
})
const answer = (data: unknown) => ({ status: 200, body: { status: 'SUCCESS', data, meta: { per_page: 500 } } })
sandbox.platform.rules.push(
  { path: `${matching}/status`, ...answer({ meta: { file_name: 'Neue.csv' }, suggested: { total: 167 } }) },
  { path: `${matching}/matching-users`, ...answer(rows) },
)

const page = await visit(`/management/${school}/users-compare/schoolyear-change/confirm-new-students`, 'ada', {
  viewport: { width: 1280, height: 800 },
})
await holdTime('500 people who are not on the list of the new year', 300, async () => {
  const time = await workFor(page, async () => {
    await page.getByRole('link', { name: 'Zurück zur Bestätigung von Abgängern' }).click()
    await page.locator('.match').nth(499).waitFor({ state: 'attached' })
  })
  // Going back, and waiting until the entries are gone, keeps the next round from finding the old
  // ones at once.
  await page.goBack()
  await page.locator('.match').first().waitFor({ state: 'detached' })
  return time
})
sandbox.platform.rules = []
