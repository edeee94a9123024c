/*
 * Checks where navigation ends for different people, rights and states of a school. Each test goes
 * through the real router and compares the final route, so redirects that follow one another are
 * covered too. Where rights or records must differ, the app first opens at `/more`, and the stores
 * are changed before the guarded address is visited.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { me_id, mySchool } from '@/models/people/me'
import { schools } from '@/models/people/schools'
import { users } from '@/models/people/users'
import { deleteAllCaches } from '@/store/session/signOut'

const page = { template: '<RouterView />' }
const school = '/management/goethe'
/**
 * A school that is not the user's own. The guard lets an administrator pass here too, as it looks
 * at rights and not at the school.
 */
const other = '/management/elsewhere'

it.each([
  [undefined, `${school}/school-stats`, 'login-start'],
  ['ada', `${school}/school-stats`, 'school-stats'],
  ['ada', `${other}/users/users`, 'tt-management-users'],
  ['ben', `${school}/school-stats`, 'feed'],
  ['ben', `${school}/users-compare/instant/summary`, 'feed'],
  // asks the guards of the pages around it
  ['ben', `${school}/web-interface/upload`, 'feed'],
  ['ben', `${school}/roles/5`, 'feed'],
  ['anna', `${school}/users/deleted-users`, 'feed'],
  ['ben', '/onboarding/goethe/users/import', 'feed'],
  ['ben', '/onboarding/goethe/school-data/edit-school', 'feed'],
])('leads %s from %s to %s', async (as, at, end) => {
  const { router } = await open(page, { as, at })
  expect(router.currentRoute.value.name).toBe(end)
})

it.each([
  ['manage-roles', 'me', 'management-roles-details'],
  ['manage-exports', 'classbook', 'management-roles-details'],
  ['view-classbook', 'classbook', 'feed'],
])('lets somebody who may only %s into the part of it that needs no more', async (right, of, end) => {
  const { router } = await open(page, { as: 'anna', at: '/more' })
  const { id, timetable } = mySchool.value!
  if (of === 'me') users.insertOrUpdate({ id: me_id.value!, can: { [right]: 1 } })
  // Every school year gets the same class book, so the right is found whichever year is the
  // current one.
  const schoolyears = timetable!.schoolyears.map((year) => ({ ...year, classbook: { id: 1, can: { [right]: 1 } } }))
  if (of === 'classbook') schools.insertOrUpdate({ id, timetable: { ...timetable!, schoolyears } })
  await router.push(`${school}/roles/5`)
  expect(router.currentRoute.value.name).toBe(end)
  // One partial right opens the roles but not the statistics, which ask for a right to manage as a
  // whole.
  await router.push(`${school}/school-stats`)
  expect(router.currentRoute.value.name).toBe('feed')
})

it('takes people of a school that is being set up to its first page, and not to that of another one', async () => {
  const { router } = await open(page, { as: 'ben', at: '/more' })
  const { id, uuid } = mySchool.value!
  schools.insertOrUpdate({ id, state: 'ONBOARDING' })
  // The last address is the first page itself: it has to stay put, where a redirect to itself
  // would go round in circles.
  for (const at of [`${school}/school-stats`, '/onboarding/elsewhere/start', `/onboarding/${uuid}/start`]) {
    await router.push(at)
    expect(router.currentRoute.value.path).toBe(`/onboarding/${uuid}/start`)
  }
})

it.each([500, 0])('ends at the first tab when the platform does not say who this is (%s)', async (status) => {
  const { router, platform } = await open(page, { as: 'ada', at: '/more' })
  // Caches and id are both emptied, so the guard has to ask the platform who this is. That request
  // fails, `me` stays empty and the guard returns `/`, which ends at the feed.
  await deleteAllCaches()
  me_id.value = null
  platform.rules.push({ path: '/users/self', status })
  await router.push(`${school}/school-stats`)
  expect(router.currentRoute.value.name).toBe('feed')
})
