/*
 * Moves a whole school into its next year through the form for it, then compares the records of
 * the sandbox with what was chosen. One class is divided, one leaves and one keeps the target the
 * form proposes. The pupils are picked out before the change, because afterwards their old class
 * no longer finds them. The switch of the year fails once on purpose, to show that a second try
 * picks up where the first stopped.
 */
import { expect, it } from 'vitest'
import type { Page } from 'playwright-core'
import { clock } from '../../sandbox/clock.ts'
import { gradeId } from '../../sandbox/records/grade.ts'
import { schoolYearStart } from '../../sandbox/records/school.ts'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectErrors, expectNoBarriers, sandbox, signInHere, visit } from '../support/journey.ts'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const choose = async (page: Page, who: string, target: string) => {
  await page.getByRole('combobox', { name: who, exact: true }).click()
  await page.getByRole('option', { name: target, exact: true }).click()
}

it('takes the school into its next year, with a divided class and leavers', async () => {
  // the year switch fails once
  expectErrors(/503/)
  // Months count from 0, so 6 is July: the fifth, at ten o'clock. The browser gets the same time
  // below, before signing in, so that page and platform agree on the date.
  clock.move(new Date(schoolYearStart(1), 6, 5, 10))
  const ada = await visit({ viewport: { width: 1280, height: 900 } })
  await ada.clock.install({ time: clock.today() })
  await signInHere(ada, 'ada')
  const { people, rules, received } = sandbox.platform
  const pupilsOf = (grade: string) =>
    people.filter(
      ({ type, state, grade_id }) => type === 'STUDENT' && state !== 'DELETED' && grade_id === gradeId(grade),
    )
  // These lists keep the records themselves, so reading grade_id or state after the change shows
  // the new values.
  const [divided, leaving, rising] = ['10b', '12a', '5a'].map(pupilsOf) as [typeof people, typeof people, typeof people]
  const [first] = divided

  await ada.goto(`/management/${uuid('school', 3)}/grade-upgrade`)
  await ada.getByRole('combobox', { name: 'Klasse: 5a' }).waitFor()
  await expectNoBarriers(ada)
  await choose(ada, 'Klasse: 7d', '8c')
  await choose(ada, 'Klasse: 10b', '11b')
  await choose(ada, 'Klasse: 12a', '* geht ab *')
  await press(ada, 'bearbeiten 10b')
  // An exception for one pupil: the class goes to 11b, and he alone to 11a.
  await choose(ada, `${first!.firstname} ${first!.lastname}`, '11a')
  await expectNoBarriers(ada)
  await press(ada, 'Übernehmen')

  await press(ada, 'Wechsel durchführen')
  await ada.getByText('1 Klasse wird teilweise überführt bzw. aufgeteilt').waitFor()
  await ada.getByText('1 Nutzer wird nicht mit der Klasse versetzt').waitFor()
  await expectNoBarriers(ada)
  // Answers one request with 503 and is then used up. The poll below waits for that, so the second
  // press cannot come before the first has failed.
  rules.push({ path: '/timetables/3/switch-schoolyear', status: 503, times: 1 })
  await press(ada, 'Wechsel jetzt durchführen')
  await expect.poll(() => rules.at(-1)?.times).toBe(0)
  await press(ada, 'Wechsel jetzt durchführen')
  await ada.getByText('Wechsel erfolgreich durchgeführt').waitFor()
  await expectNoBarriers(ada)
  await press(ada, 'Fertig')
  await ada.getByText('Der Schuljahreswechsel ist schon erledigt.').waitFor()
  await expectNoBarriers(ada)

  // Looks among the classes of year 3 only, so a pupil left in an old class gives undefined rather
  // than its name.
  const gradeOf = ({ grade_id }: { grade_id: number | null }) =>
    sandbox.platform.grades.find(({ id, year_id }) => id === grade_id && year_id === 3)?.name
  // Nothing was chosen for 5a, so 6a is the form's own proposal.
  expect(new Set(rising.map(gradeOf))).toEqual(new Set(['6a']))
  expect(divided.map(gradeOf)).toEqual(divided.map((pupil) => (pupil === first ? '11a' : '11b')))
  expect(new Set(leaving.map(({ state }) => state))).toEqual(new Set(['DELETED']))
  // The button was pressed twice, but the classes may move up only once; a second request could
  // move them a year too far.
  expect(received.filter(({ path }) => path.endsWith('/upgrade-grades'))).toHaveLength(1)

  await ada.goto(`/management/${uuid('school', 3)}/years`)
  await ada
    .getByRole('row', { name: /01\.08\./ })
    .last()
    .waitFor()
  await expectNoBarriers(ada)
})
