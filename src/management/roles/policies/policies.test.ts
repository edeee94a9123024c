/*
 * Checks how rights are grouped by actor, put in order and chosen for display. All tests share one
 * small set of permissions, deliberately out of order, so a sorted result cannot come from the
 * input.
 */
import { expect, it } from 'vitest'
import type { PolicyPermission } from '@/api/replies/management'
import { byActor, groupsFor, selectableActors, sortedPolicies } from './policies'

const permission = (validation_name: string, policy_name: string): PolicyPermission => ({
  validation_name,
  policy_name,
  configuration_name: 'view_policy',
  enabled: true,
})
const actors = byActor([
  permission('hasNeighbour', 'EntryPolicy'),
  permission('hasSubstitutionTeacher', 'EntryPolicy'),
  permission('hasAuthor', 'EntryPolicy'),
  permission('hasTeacherInGrade', 'NewPolicy'),
  permission('hasTeacherInGrade', 'EntryPolicy'),
  permission('hasTeacherInGrade', 'HomeworkPolicy'),
  permission('hasCourseTeacher', 'EntryPolicy'),
])

it('offers the actors in their order, and those that it does not know at the end', () => {
  // Five actors go in and three come out: `hasAuthor` and `hasTeacherInGrade` are not offered for
  // selection. The unknown `hasNeighbour` comes last although it was first in the input.
  expect(selectableActors(Object.keys(actors))).toEqual(['hasCourseTeacher', 'hasSubstitutionTeacher', 'hasNeighbour'])
  const names = sortedPolicies(actors['hasTeacherInGrade']!).map(({ policy }) => policy)
  expect(names).toEqual(['HomeworkPolicy', 'EntryPolicy', 'NewPolicy'])
})

// One actor can bring a related group along, even one without permissions here, such as
// `hasSubstitutionTeacherOutOfGrade`. An actor that nothing is known of gives an empty list.
it.each([
  ['hasCourseTeacher', ['hasCourseTeacher', 'hasTeacherInGrade']],
  ['hasSubstitutionTeacher', ['hasSubstitutionTeacherOutOfGrade', 'hasSubstitutionTeacher']],
  ['hasAuthor', ['hasAuthor']],
  ['hasNobody', []],
])('shows for %s the rights of %j', (actor, shown) => {
  expect(groupsFor(actor, actors).map((group) => group.actor)).toEqual(shown)
})
