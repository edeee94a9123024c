import type { Period, PeriodReply } from '@/api/replies/periods'
import { d, dayjs } from '@/core/utils/dates'
import { overlappingDateRanges } from '@/core/utils/overlappingDateRanges'

/** With its moments as they are compared and sent. */
export const heldPeriod = (period: PeriodReply): Period => ({
  ...period,
  upload_group_id: period.upload_group?.id,
  begins_at: d.timestamp(period.begins_at),
  ends_at: d.timestamp(period.ends_at),
})

/** The period of today, its first and last day included. */
export const getActivePeriod = (periods: readonly Period[]): Period | undefined =>
  periods.find(
    ({ begins_at, ends_at, deleted_at }) =>
      !deleted_at && !dayjs().isBefore(begins_at, 'day') && !dayjs().isAfter(ends_at, 'day'),
  )

/** The latest first. */
export const sortedPeriods = (periods: readonly Period[]): Period[] =>
  [...periods].sort((one, other) => dayjs(other.begins_at).unix() - dayjs(one.begins_at).unix())

/** Those that are not over when a day begins, or were not when they were saved. If there are none: all. */
export function withoutPast(periods: readonly Period[], saved: readonly Period[], today: number): readonly Period[] {
  const isOver = ({ ends_at }: Period) => dayjs(ends_at).isBefore(today)
  const present = new Set(saved.filter((period) => !isOver(period)).map(({ id }) => id))
  const shown = periods.filter((period) => !isOver(period) || present.has(period.id))
  return shown.length ? shown : periods
}

export function isPeriodOverlapping(periods: readonly Period[]): boolean {
  const ranges = periods
    .filter(({ deleted_at }) => !deleted_at)
    .map(({ begins_at, ends_at }) => ({ beginsAt: begins_at, endsAt: ends_at }))
  return overlappingDateRanges(ranges, ranges)
}

export const isPeriodEndBeforeStart = (periods: readonly Period[]): boolean =>
  periods.some(({ begins_at, ends_at }) => !dayjs(ends_at).isAfter(begins_at))

/** The one with the same id becomes the given one. New periods have none, and there is only one of them. */
export function withPeriod(periods: readonly Period[], changed: Period): Period[] {
  const index = periods.findIndex(({ id }) => id === changed.id)
  return index < 0 ? [...periods, changed] : periods.map((period, place) => (place === index ? changed : period))
}

/**
 * Adds a new period in place of an earlier new one. The latest of the saved ones ends the day before, and keeps the timetable
 * that it was saved with; one that begins no earlier has no day left, and goes. If one is still to begin, nobody knows which
 * should give way.
 */
export function withNewPeriod(periods: readonly Period[], saved: readonly Period[], added: Period): Period[] {
  const old = periods.filter(({ id }) => id !== undefined)
  const [latest] = sortedPeriods(old.filter(({ deleted_at }) => !deleted_at))
  if (!latest || dayjs(latest.begins_at).isAfter(dayjs())) return [...old, added]
  if (!dayjs(latest.begins_at).isBefore(added.begins_at, 'day'))
    return withPeriod([...old, added], { ...latest, deleted_at: new Date().toISOString() })
  const before = saved.find(({ id }) => id === latest.id)
  const dayBefore = dayjs(added.begins_at).subtract(1, 'day')
  const cut = {
    ...latest,
    // one that had begun on that very day lasts until its end, else it would end as it begins
    ends_at: d.timestamp(dayBefore.isAfter(latest.begins_at) ? dayBefore : dayBefore.endOf('day')),
    upload_group: before?.upload_group,
    upload_group_id: before?.upload_group_id,
  }
  return withPeriod([...old, added], cut)
}
