import { tableOf } from './records'

/** How a record shows in lists. */
export interface EntityDisplay {
  /** class of the icon; some kinds show a short name in its place */
  icon?: string
  /** There are classes of this name, and of it with "-light-bg". */
  color: string
  /** the text that says what it is */
  label?: string
  /** the field with its name */
  title?: string
}

interface Entity {
  type?: string | null
  target?: unknown
  expire_at?: string | null
  state?: string | null
}

const texts = 'timetable.components.choose_entity.entities'
const named = (icon: string, color: string, label: string, title = 'meta.displayname'): EntityDisplay => ({
  icon,
  color,
  label: `${texts}.${label}`,
  title,
})

const unknown = named('icon-close-o', 'grey', 'undefined')

const people: Record<string, EntityDisplay> = {
  student: named('icon-user-child', 'type-student', 'student.singular'),
  teacher: named('icon-user-teacher', 'type-teacher', 'teacher.singular'),
  parent: named('icon-user-parent', 'type-parent', 'parent.singular'),
}

/** by the name of their table */
const things: Record<string, EntityDisplay> = {
  teachers: named('icon-user-teacher', 'type-teacher', 'teacher.singular'),
  grades: named('icon-class', 'type-student', 'grade.singular'),
  lessons: named('icon-bell', 'type-teacher', 'teacher.general', 'shortcut'),
  subjects: named('', 'dark', 'subject.singular', 'shortcut'),
  bookables: named('icon-key', 'purple', 'bookable.singular', 'shortcut'),
}

const group = { icon: 'icon-channel-custom-and-teachers-56', color: 'gray-300' }
const withShortName = { color: 'gray-300' }

/** by whom they are for, else by their type */
const channels: Record<string, EntityDisplay> = {
  parents: { icon: 'icon-channel-parents-56', color: 'type-parent' },
  students: { icon: 'icon-channel-students-56', color: 'type-student' },
  teachers: { icon: 'icon-channel-custom-and-teachers-56', color: 'type-teacher' },
  global: group,
  sv: group,
  sekretariat: group,
  courses: withShortName,
  'course-parents': withShortName,
}
const channelTypes: Record<string, EntityDisplay> = { custom: group, chat: withShortName }

const at = (rows: Record<string, EntityDisplay>, name: unknown) =>
  typeof name === 'string' ? rows[name.toLowerCase()] : undefined

/** How a user shows, from the records or not. */
export function person({ type, expire_at, state }: Entity): EntityDisplay | undefined {
  const row = at(people, type)
  const mark = expire_at ? ' expired-icon' : state === 'PENDING' ? ' pending-user' : ''
  return row && { ...row, icon: `${row.icon}${mark}` }
}

/** Nothing for what is no row of a table, or of an unknown kind. */
export function getEntityInstance(record: object | null | undefined): EntityDisplay | undefined {
  const table = record && tableOf(record)
  if (!table) return undefined
  if (table === 'users') return person(record)
  if (table !== 'channels') return things[table]
  const { target, type } = record as Entity
  return target ? at(channels, target) : at(channelTypes, type)
}

export const getEntityData = (record: object | null | undefined): EntityDisplay => getEntityInstance(record) ?? unknown
