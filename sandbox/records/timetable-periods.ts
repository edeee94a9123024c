import type { Platform } from '../platform.ts'
import { state } from '../state.ts'
import { now } from '../times.ts'

/** Timetable files that came together. */
export interface UploadGroup {
  id: number
  name: string
  meta: { displayname: string; description: string }
}

/** A time in which one upload holds. */
export interface PlanPeriod {
  id: number
  begins_at: string
  ends_at: string
  upload_group: UploadGroup | null
  updated_at: string
  meta: { displayname: string }
}

interface Plans {
  periods: PlanPeriod[]
  groups: UploadGroup[]
  /** came since, and waits for somebody to say from when on it holds */
  pending: UploadGroup | null
}

const plans = state(() => new Map<number, Plans>())

export function plansOf(platform: Platform, year: { id: number; begins_at: string; ends_at: string }): Plans {
  const known = plans(platform).get(year.id)
  if (known) return known
  const half = `${Number(year.begins_at.slice(0, 4)) + 1}-01-31`
  const updated_at = now().slice(0, 19)
  const group = {
    id: platform.nextId(),
    name: 'Erster Stundenplan',
    meta: { displayname: 'Erster Stundenplan', description: year.begins_at },
  }
  const period = (from: string, to: string, displayname: string): PlanPeriod => ({
    id: platform.nextId(),
    begins_at: `${from} 00:00:00`,
    ends_at: `${to} 23:59:59`,
    upload_group: group,
    updated_at,
    meta: { displayname },
  })
  const later = `${half.slice(0, 4)}-02-01`
  const periods = [period(year.begins_at, half, '1. Halbjahr'), period(later, year.ends_at, '2. Halbjahr')]
  const fresh: Plans = { periods, groups: [group], pending: null }
  plans(platform).set(year.id, fresh)
  return fresh
}
