/*
 * Gives grades, teachers, bookables and users one common interface: look up, build, store, fetch
 * and describe. The kind picks the table as long as a record is looked up or stored; after that
 * the texts are worked out from the record itself. Rows from makeEntity are for display and enter
 * a table only through storeEntity.
 */
import type { Id } from '@/api/replies/timetable'
import { TimetableApi, type EntityType } from '@/api/TimetableApi'
import { textFor } from '@/core/text/texts'
import { d } from '@/core/utils/dates'
import type { User } from '@/models/people/users'
import { users } from '@/models/people/users'
import { getEntityData, person } from '@/models/records/entityData'
import { tableOf } from '@/models/records/records'
import { bookables, type Bookable } from '@/models/timetable/bookables'
import { grades, type Grade } from '@/models/timetable/grades'
import { teachers, type Teacher } from '@/models/timetable/teachers'

/** What has a timetable. */
export type Entity = User | Grade | Teacher | Bookable

/** The fields that some of them have. */
type Fields = Partial<User> & { description?: string | null; name?: string; grade?: unknown }

/** The kinds to choose from, in this order. */
export const entityTypes = [
  { type: 'grades', text: 'grade', icon: 'icon-class', color: 'type-student' },
  { type: 'teachers', text: 'teacher', icon: 'icon-user-teacher', color: 'type-teacher' },
  { type: 'bookables', text: 'bookable', icon: 'icon-key', color: 'type-bookable' },
  { type: 'users', text: 'users', icon: 'icon-user-teacher', color: 'gray-300' },
] as const

/**
 * The keys decide which kinds isEntityType accepts. It asks for own keys, so an address with
 * 'toString' is turned down.
 */
const tables = { grades, teachers, bookables, users }

/** An address may name a kind that does not exist. */
export const isEntityType = (type: string): type is EntityType => Object.hasOwn(tables, type)
/**
 * Checks the kind again despite its type, because it may come straight from an address. An unknown
 * one gives undefined instead of an error.
 */
export const findEntity = (type: EntityType, id: Id): Entity | undefined =>
  isEntityType(type) ? tables[type].find(id) : undefined
/** A row to show, not stored. */
export const makeEntity = (type: EntityType, data: object): Entity => tables[type].make(data as never)
/**
 * The first three kinds take over what the new record says. A user who is already known stays as
 * he is.
 */
const store: Record<EntityType, (entity: Entity) => void> = {
  grades: (entity) => grades.insertOrUpdate(entity as Grade),
  teachers: (entity) => teachers.insertOrUpdate(entity as Teacher),
  bookables: (entity) => bookables.insertOrUpdate(entity as Bookable),
  // a list tells less of people than we may know, of the signed-in user above all
  users: (entity) => users.find(entity.id) ?? users.insert(entity as User),
}
export const storeEntity = (type: EntityType, entity: Entity) => store[type](entity)
/**
 * The last argument is the same for every kind, not just for users.
 */
export const fetchEntities = (type: EntityType, page: number, search: string) =>
  TimetableApi.getTimetableEntities(type, true, page, search, 'student,teacher')

export const lookOf = (entity: Entity) => person(entity as Fields) ?? getEntityData(entity)
export const kindOf = (entity: Entity) => textFor(lookOf(entity).label ?? '', undefined, '')
export const isSubject = (entity: Entity) => tableOf(entity) === 'subjects'
/**
 * The short name may be plain text or a record with a shortcut of its own. Null counts as an
 * object here, which the optional access catches, so the result is ''.
 */
export function shortcutOf(entity: Entity): string {
  const { shortcut } = entity as Fields
  return (typeof shortcut === 'object' ? shortcut?.shortcut : shortcut) ?? ''
}
export const isUser = (entity: Entity): entity is User => tableOf(entity) === 'users'

export function titleOf(entity: Entity): string {
  let value: unknown = entity
  // Follows a dotted path step by step. For 'meta.displayname' a null meta ends in the fixed text,
  // while an empty meta gives undefined and so ''.
  for (const name of (lookOf(entity).title ?? 'title').split('.')) {
    if (typeof value !== 'object' || value === null) return 'props not defined'
    value = (value as Record<string, unknown>)[name]
  }
  return String((value as string | null | undefined) ?? '')
}

/** Grades and lessons go by their name, people by theirs, everything else by its short name. */
export function nameOf(entity: Entity): string {
  const { name, type, meta } = entity as Fields
  if (['grades', 'lessons'].includes(tableOf(entity) ?? '')) return name ?? ''
  // Only students and parents go by their display name, without falling back to a short name. A
  // user of type TEACHER goes by the short name.
  return type === 'STUDENT' || type === 'PARENT' ? (meta?.displayname ?? '') : shortcutOf(entity)
}

const texts = 'ui.kivo_list_entity.description'

/**
 * The first match wins, so the order ranks the texts: a pending user with an expiry date is told
 * to be not registered.
 */
export function descriptionOf(entity: Entity): string {
  const { state, expire_at, type, grade, grade_id, description } = entity as Fields
  if (state === 'PENDING') return textFor(`${texts}.not_registered`)
  if (expire_at) return textFor(`${texts}.expires_at`, { date: d.date(expire_at) })
  // The description of a grade is passed over, and such a record usually ends with ''.
  if (description && tableOf(entity) !== 'grades') return description
  // Either field is enough to count as having a class, as a record may carry just the id.
  if (type === 'STUDENT' && !grade && !grade_id) return textFor(`${texts}.no_grade`)
  return type === 'TEACHER' && !shortcutOf(entity) ? textFor(`${texts}.no_shortcut`) : ''
}
