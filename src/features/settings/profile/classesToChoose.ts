import type { Teaching } from '@/api/UsersApi'
import type { Grade } from '@/models/timetable/grades'

/**
 * By their names. Nobody both leads a class and helps to lead it. What somebody has stays, also when the school's list
 * lacks it: the platform's staff sees the list of another school.
 */
export function classesToChoose(listed: readonly Grade[], teaching: Teaching, list: keyof Teaching): Grade[] {
  const others = new Set(teaching[list === 'grades' ? 'co_grades' : 'grades'].map(({ id }) => id))
  const all = new Map([...teaching[list], ...listed].map((grade) => [grade.id, grade]))
  return [...all.values()]
    .filter(({ id }) => !others.has(id))
    .sort((one, other) => one.shortcut.localeCompare(other.shortcut, undefined, { numeric: true }))
}
