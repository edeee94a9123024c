/*
 * Checks who may enter the routes of the change and what they show when a school has no year, by
 * navigating through the real router.
 */
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { schools } from '@/models/people/schools'
import { open } from '@tests/open'
import { school } from '@tests/newYear'
import { schoolYearsOf } from '../../../../sandbox/records/school'

it('opens for a teacher whom the reminder leads there, although he administers nothing else', async () => {
  const { router } = await open(RouterView, { as: 'anna' })
  const change = { name: 'school-year-change-type', params: { schoolUuid: school } }
  await router.push(change)
  // Without the right, the same navigation ends elsewhere, which proves that the right alone makes
  // the difference below.
  expect(router.currentRoute.value.name).not.toBe(change.name)
  const { timetable } = schools.find(3)!
  // Grants the right in the page's own record of the school, not on the platform.
  schools.update(3, { timetable: { ...timetable!, can: { 'change-schoolyear': 1 } } })
  await router.push(change)
  expect(router.currentRoute.value.name).toBe(change.name)
})

it('says to a school without any year what it lacks', async () => {
  const { screen, platform, router } = await open(RouterView, { as: 'ada' })
  const own = platform.schools.find(({ id }) => id === 3)!
  own.deleted_years = schoolYearsOf(own).map(({ id }) => id)
  await router.push(`/management/${school}/users-compare/schoolyear-change/introduction`)
  await screen.findByText(/kein neues Schuljahr verfügbar/)
})
