import type { Teaching } from '@/api/UsersApi'
import type { Grade } from '@/models/timetable/grades'

/** By their names. Nobody both leads a class and helps to lead it. */
export function classesToChoose(all: readonly Grade[], teaching: Teaching, list: keyof Teaching): Grade[] {
  const others = new Set(teaching[list === 'grades' ? 'co_grades' : 'grades'].map(({ id }) => id))
  return all
    .filter(({ id }) => !others.has(id))
    .sort((one, other) => one.shortcut.localeCompare(other.shortcut, undefined, { numeric: true }))
}
