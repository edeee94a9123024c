import type { LocationQuery } from 'vue-router'

/** What a list of the class book is narrowed to. It stands in the address. */
export interface ClassbookFilters {
  /** the chosen chip */
  filters?: string
  /** local times as "YYYY-MM-DD HH:mm:ss" */
  begins_at?: string
  ends_at?: string
  with_deleted?: boolean
  notice_categories?: string[]
  absence_types?: string[]
  /** one of the classes to which somebody belonged in the year */
  grades_enrollment_id?: string
}

export type ListKind = 'absences' | 'entries' | 'homeworks' | 'notices' | 'statistics'

export const CLASSBOOK_FILTER_IDS = {
  all: 'ALL',
  custom: 'CUSTOM',
  is_open: 'is_open',
  excused: 'EXCUSED',
  unexcused: 'UNEXCUSED',
  pending: 'PENDING',
} as const

const { all, custom, is_open, excused, unexcused, pending } = CLASSBOOK_FILTER_IDS

/** Chips that show when the server offers them, with the parameter that each sends. */
const offered: Record<string, Record<string, string>> = {
  [is_open]: { is_open: '1' },
  [excused]: { absence_type_state: excused },
  [unexcused]: { absence_type_state: unexcused },
  [pending]: { absence_type_state: pending },
}

const hasOwnWindowOnly = (kind: ListKind) => kind === 'statistics' || kind === 'homeworks'

/** The chips of a list, by what the server offers for it: `is_open` or `excused` for instance. */
export function chipsOf(kind: ListKind, offers: Readonly<Record<string, unknown>>): string[] {
  if (hasOwnWindowOnly(kind)) return [custom]
  return [all, ...Object.keys(offered).filter((id) => offers[id.toLowerCase()]), custom]
}

const text = (value: LocationQuery[string] | undefined) => (typeof value === 'string' && value ? value : undefined)
const list = (value: LocationQuery[string] | undefined) =>
  value === undefined ? undefined : [value].flat().filter((one) => one !== null)
const flag = (value: unknown) => (value === 'true' || value === 'false' ? value === 'true' : undefined)

/** The filters of an address, without those that are not set. */
export function readFilters(query: LocationQuery): ClassbookFilters {
  const read: { [Name in keyof ClassbookFilters]: ClassbookFilters[Name] | undefined } = {
    filters: text(query['filters']),
    begins_at: text(query['begins_at']),
    ends_at: text(query['ends_at']),
    with_deleted: flag(query['with_deleted']),
    notice_categories: list(query['notice_categories']),
    absence_types: list(query['absence_types']),
    grades_enrollment_id: text(query['grades_enrollment_id']),
  }
  return Object.fromEntries(Object.entries(read).filter(([, value]) => value !== undefined))
}

/** What a list asks the server for. */
export function paramsOf(kind: ListKind, filters: ClassbookFilters): Record<string, string | number | undefined> {
  const { begins_at, ends_at, with_deleted, notice_categories, absence_types, grades_enrollment_id } = filters
  return {
    begins_at,
    ends_at,
    with_deleted: with_deleted ? 1 : undefined,
    ...(!hasOwnWindowOnly(kind) && offered[filters.filters ?? '']),
    notice_categories: notice_categories?.join('|') || undefined,
    grades_enrollment_id,
    absence_type: absence_types?.join('|') || undefined,
  }
}
