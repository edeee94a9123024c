/*
 * Checks how the pupils of one course are taken in, changed and removed, and who may do that. The
 * helpers read two lists with different ids: members are course enrolments, candidates are grade
 * enrolments. Taking somebody in needs the second kind, changing or revoking a stay the first.
 */
import { expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'
import { firstDay } from './records/enrolment.ts'

type As = ReturnType<ReturnType<typeof freshPlatform>['as']>
/** German of the class 7b, which Anna teaches. */
const address = '/timetables/courses/1000'

const members = async (person: As) =>
  (await person('GET', `${address}/enrollments/enrolled?state=SELECTED&limit=50`)).list
const candidates = async (person: As, state: string) =>
  (await person('GET', `${address}/enrollments?state=${state}&limit=50`)).list.map(
    ({ grade_enrollment }) => (grade_enrollment as { id: number }).id,
  )

it('takes pupils into a course, changes how long they stay, and forgets who never was there', async () => {
  const anna = freshPlatform().as('anna')
  const before = await members(anna)
  const waiting = await candidates(anna, 'PENDING')
  expect(waiting).toHaveLength(2)
  // Two waiting pupils are joined by "und"; once nobody waits, the value is null and not an empty
  // text.
  expect((await anna('GET', address)).data.meta['pending_users']).toMatch(/ und /)

  const body = { state: 'SELECTED', grade_enrollment_ids: waiting, joined_at: `${firstDay()} 00:00:00`, left_at: null }
  await anna('PUT', `${address}/enrollments/update`, body)
  const now = await members(anna)
  expect(now).toHaveLength(before.length + 2)
  expect((await anna('GET', address)).data.meta['pending_users']).toBeNull()

  // The new enrolment's id is found by comparing the lists before and after. Two were added, and
  // the first of them is used.
  const { id } = now.find((member) => !before.some((other) => other.id === member.id))!
  // Changes only the month, as from 2026-08-01 to 2026-10-01. It relies on a first day in August;
  // any other date would stay as it is.
  const left_at = firstDay().replace('-08-', '-10-')
  const stay = { course_enrollment_id: id, joined_at: firstDay(), left_at }
  expect((await anna('PUT', `${address}/enrollments/updateCourseEnrollment`, stay)).data).toMatchObject({ id, left_at })
  expect((await anna('DELETE', `${address}/enrollments/${id}/revoke`)).status).toBe(200)
  expect((await members(anna)).map((member) => member.id)).not.toContain(id)
  // Only the revoked pupil is here; the other one taken in remains a member.
  expect(await candidates(anna, 'DESELECTED')).toHaveLength(1)
})

it('refuses what makes no sense, and people who do not teach the course', async () => {
  const { as } = freshPlatform()
  const update = async (name: string, change: object) => {
    // The change is spread last and so replaces a default.
    const body = { state: 'SELECTED', grade_enrollment_ids: [50_008], joined_at: firstDay(), left_at: null, ...change }
    return (await as(name)('PUT', `${address}/enrollments/update`, body)).status
  }
  // The unchanged body has to pass first. Only then do the refusals below come from the one field
  // that each call replaces.
  expect(await update('anna', {})).toBe(200)
  expect(await update('anna', { left_at: '2001-01-01' })).toBe(422)
  expect(await update('anna', { joined_at: null })).toBe(422)
  expect(await update('anna', { grade_enrollment_ids: [1] })).toBe(422)
  expect(await update('anna', { state: 'GUEST' })).toBe(422)
  for (const name of ['ben', 'cora']) {
    expect(await update(name, {})).toBe(403)
    expect((await as(name)('GET', `${address}/enrollments/enrolled?state=SELECTED`)).status).toBe(403)
    expect((await as(name)('GET', '/classbooks/2/courses/1000')).data['can']).toMatchObject({ 'view-members': 0 })
  }
})
