/*
 * Holds the periods and breaks of the school day and finds the one that fits a span of time.
 * Begins and ends are read through a converter that makes dates of them, and from these come the
 * Unix seconds that the search compares.
 */
import type { Dayjs } from 'dayjs'
import type { TimeReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { dayjs } from '@/core/utils/dates'
import { PlannerModel } from './PlannerModel'

type Moment = string | number | Dayjs | null

/** A lesson period or a break, with its times as dates and as Unix seconds. */
export type Time = Omit<TimeReply, 'begins_at' | 'ends_at'> & { begins_at: Dayjs | null; ends_at: Dayjs | null }

/**
 * A number counts as Unix seconds, so 0 is a date in 1970 and not null.
 */
const moment = (value: Moment) => (typeof value === 'number' ? dayjs.unix(value) : value ? dayjs(value) : null)

export const times = new PlannerModel<Time, { begins_at: Moment; ends_at: Moment }>(
  {
    name: 'times',
    key: 'id',
    blank: () => ({
      id: '',
      begins_at: null,
      ends_at: null,
      hour: 0,
      shortcut: null,
      name: null,
      type: 'LESSON',
      is_hidden: false,
      time_begins_at: 0,
      time_ends_at: 0,
      meta: {},
    }),
    read: { begins_at: moment, ends_at: moment },
    // Given values win, and only empty ones or 0 are derived: a null shortcut with hour 3 becomes
    // 3.
    created: ({ hour, shortcut, begins_at, ends_at, time_begins_at, time_ends_at }) => ({
      shortcut: shortcut || hour,
      time_begins_at: time_begins_at || (begins_at?.unix() ?? 0),
      time_ends_at: time_ends_at || (ends_at?.unix() ?? 0),
    }),
  },
  { fetchUrl: TimetableApi.timetableTimesUrl },
)

type Span = Pick<Time, 'time_begins_at' | 'time_ends_at'>

/** The period of a span of time, or else the first that holds it. */
export function findTime({ time_begins_at, time_ends_at }: Span, { matchInside = true } = {}): Time | undefined {
  const all = times.all()
  const exact = all.find((time) => time.time_begins_at === time_begins_at && time.time_ends_at === time_ends_at)
  if (exact || !matchInside) return exact
  // List order decides here, not the tightest fit. Bounds are inclusive: 100 to 300 holds 100 to
  // 200.
  return all.find((time) => time.time_begins_at <= time_begins_at && time.time_ends_at >= time_ends_at)
}
