import type { Platform } from '../platform.ts'
import { state } from '../state.ts'
import { day, DAY, later, now } from '../times.ts'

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

/** The day is one as the platform writes them. */
export const uploadOf = (platform: Platform, displayname: string, day: string): UploadGroup => ({
  id: platform.nextId(),
  name: displayname,
  meta: { displayname, description: `Hochgeladen am ${day.slice(0, 10).split('-').reverse().join('.')}` },
})

/** The running year has had a second timetable for two weeks. Any other year has one from its first day to its last. */
export function plansOf(platform: Platform, year: { id: number; begins_at: string; ends_at: string }): Plans {
  const known = plans(platform).get(year.id)
  if (known) return known
  const secondDay = `${year.begins_at.slice(0, 8)}02`
  const [, change] = [later(-14 * DAY).slice(0, 10), secondDay].sort() as [string, string]
  const dayBefore = day(new Date(new Date(`${change}T12:00`).getTime() - DAY))
  const hasChanged = change <= now() && change <= year.ends_at
  const times = hasChanged
    ? [
        [year.begins_at, dayBefore],
        [change, year.ends_at],
      ]
    : [[year.begins_at, year.ends_at]]
  const periods = times.map(([from, to], index): PlanPeriod => {
    const group = uploadOf(platform, ['Erster Stundenplan', 'Zweiter Stundenplan'][index]!, from!)
    return {
      id: platform.nextId(),
      begins_at: `${from} 00:00:00`,
      ends_at: `${to} 23:59:59`,
      upload_group: group,
      updated_at: `${from} 06:30:00`,
      meta: { displayname: String(index + 1) },
    }
  })
  const fresh: Plans = { periods, groups: periods.map(({ upload_group }) => upload_group!), pending: null }
  plans(platform).set(year.id, fresh)
  return fresh
}
