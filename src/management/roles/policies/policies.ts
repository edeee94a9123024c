import type { PolicyPermission } from '@/api/replies/management'

/** What one kind of people may do, by the part of the class book that it is about. */
export type PolicyGroup = Record<string, PolicyPermission[]>
export interface ShownGroup {
  actor: string
  /** missing where the rights of others hold */
  policies?: PolicyGroup
}
/** The permissions of one actor for one part of the class book. */
export interface ActorPolicy {
  policy: string
  permissions: PolicyPermission[]
}

/** Each of those whose rights can be chosen by themselves, and the name of their texts. */
const offered: Record<string, string> = {
  hasGradeTeacher: 'grade_teacher',
  hasCourseTeacher: 'course_teacher',
  hasStudent: 'student',
  hasParent: 'parent',
  hasSubstitutionTeacher: 'substitution_teacher',
}
/** These show with another one, or not at all. */
const withOthers: Record<string, string> = {
  hasTeacherInGrade: 'teacher_in_grade',
  hasSubstitutionTeacherOutOfGrade: 'substitution_teacher_out_of_grade',
  hasAuthor: '',
}
export const textNameOf = (actor: string) => offered[actor] ?? withOthers[actor]

const order = ['HomeworkPolicy', 'UserAbsencePolicy', 'NoticePolicy', 'EntryPolicy']

/** Those that we don't know come last. */
const inOrder = (names: readonly string[], known: readonly string[]) => {
  const place = (name: string) => (known.includes(name) ? known.indexOf(name) : known.length)
  return [...names].sort((one, other) => place(one) - place(other))
}

export function byActor(permissions: readonly PolicyPermission[]): Record<string, PolicyGroup> {
  const actors: Record<string, PolicyGroup> = {}
  for (const permission of permissions)
    ((actors[permission.validation_name] ??= {})[permission.policy_name] ??= []).push(permission)
  return actors
}

export const selectableActors = (actors: readonly string[]) =>
  inOrder(
    actors.filter((actor) => !(actor in withOthers)),
    Object.keys(offered),
  )

export const sortedPolicies = (group: PolicyGroup): ActorPolicy[] =>
  inOrder(Object.keys(group), order).map((policy) => ({ policy, permissions: group[policy]! }))

/** What shows together for an actor. */
export function groupsFor(actor: string, actors: Record<string, PolicyGroup>): ShownGroup[] {
  const groupOf = (name: string): ShownGroup[] => (actors[name] ? [{ actor: name, policies: actors[name] }] : [])
  if (actor === 'hasCourseTeacher') return [...groupOf(actor), ...groupOf('hasTeacherInGrade')]
  if (actor === 'hasSubstitutionTeacher') return [{ actor: 'hasSubstitutionTeacherOutOfGrade' }, ...groupOf(actor)]
  return groupOf(actor)
}
