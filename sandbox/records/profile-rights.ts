/*
 * Works out what one person may do in another's profile, as a table of 1 and 0 that is made afresh
 * on every call and changes neither of them. userRecord spreads it over the person's own rights,
 * so where a key is in both, such as 'change-grade', the value from here wins.
 */
import type { Person } from './person.ts'

/** What somebody may do in a profile: his own, that of his child, or one that he administers. */
export function profileRights(viewer: Person, person: Person): Record<string, 0 | 1> {
  // Compares the objects and not their ids, so a copy of the same person counts as somebody else.
  const isOwn = viewer === person
  const manages = Boolean(viewer.can['manage-users'] || viewer.can['manage-kivo'])
  const isParent = viewer.children.some(({ id }) => id === person.id)
  const isTeacher = person.type === 'TEACHER'
  const isPupil = person.type === 'STUDENT'
  const right = (allowed: boolean): 0 | 1 => (allowed ? 1 : 0)
  // Being a parent isn't enough for these; it opens 'change-name' and, for a pupil,
  // 'change-grade'.
  const own = right(isOwn || manages)
  return {
    view: 1,
    update: own,
    'change-name': right(isOwn || manages || isParent),
    'change-email': own,
    'change-username': own,
    'change-password': own,
    'change-language': own,
    'change-roles': viewer.can['change-roles'] ?? 0,
    'change-permissions': viewer.can['change-permissions'] ?? 0,
    'view-activation-code': right(manages && Boolean(person.code)),
    'view-change-grade': right(isPupil),
    'change-grade': right(isPupil && (isOwn || manages || isParent)),
    'view-change-shortcut': right(isTeacher),
    'change-shortcut': right(isTeacher && (isOwn || manages)),
    'change-teaching-grades': right(isTeacher && (isOwn || manages)),
    // of his children, in the parent's own settings
    'add-parent': right(isPupil ? manages : isOwn && viewer.children.length > 0),
    'request-new-code': right(isPupil && (manages || isParent)),
    manage: right(manages && !isOwn),
    'reset-courses': right(person.type !== 'PARENT' && (isOwn || manages)),
    delete: own,
  }
}
