/*
 * Builds calendar events for a sample school around the present week. `timed` and `allDay` turn
 * short descriptions into seeds through `event`, `shiftCalendarEvents` copies the finished seeds
 * into other weeks, and `sampleCalendarEvents` joins them with the holidays. The dates are worked
 * out as the module loads and do not move on afterwards.
 */
import type { SeedEvent } from '@/api/sampleSchool'
import { dayjs } from '@/core/utils/dates'
import { thisWeek } from './schoolYears'

type Details = SeedEvent['details']
/**
 * Lists that are left out become empty, and a missing category becomes 'MEETING'.
 */
interface Shape extends Partial<Pick<SeedEvent, 'users' | 'channels'>> {
  category?: Details['category']
  /** what it is there for; days and times are in its dates */
  shows: string
}

/** A day counted from Monday with the hours since its midnight. */
type Moment = [day: number, hour: number]
/**
 * Days may run past Sunday and hours may be fractions: [7, 15] is 15:00 on the Monday after, and
 * [2, 9.5] adds 570 minutes to the midnight of Wednesday.
 */
const inThisWeek = ([day, hour]: Moment) => thisWeek(0, day).add(hour * 60, 'minute')

const event = (
  name: string,
  [begins_at, ends_at]: [dayjs.Dayjs, dayjs.Dayjs],
  { users = [], channels = [], category = 'MEETING', shows }: Shape,
  is_all_day = false,
): SeedEvent => ({
  users,
  channels,
  details: {
    name,
    is_all_day,
    description: shows,
    category,
    begins_at: begins_at.format(),
    ends_at: ends_at.format(),
  },
})
const timed = (name: string, from: Moment, to: Moment, shape: Shape) =>
  event(name, [inThisWeek(from), inThisWeek(to)], shape)
/**
 * `days` counts the first day too: 12 adds eleven days and ends with the last moment of the
 * twelfth, and 1 ends on the day it begins.
 */
const allDay = (name: string, first: dayjs.Dayjs, shape: Shape, days = 1) =>
  event(name, [first, first.add(days - 1, 'day').endOf('day')], shape, true)

/**
 * One object shared by seven events, which works because `event` only reads from it.
 */
const overlapping = { shows: 'Overlaps with other events of the same day' }

/**
 * On Tuesday A (12 to 13) and B (12 to 14) begin together, C begins as A ends, D as B ends and E
 * as C ends, so events both overlap and merely touch.
 */
export const calendarEventSeeds: readonly SeedEvent[] = [
  timed('ClassTrip', [4, 10], [7, 15], {
    category: 'TRIP',
    channels: ['Lehrerzimmer', '5a'],
    shows: 'From Friday 10:00 to Monday 15:00, over a weekend, with the class 5a and all teachers',
  }),
  timed('MathExam5a', [3, 9], [3, 11], {
    category: 'EXAM',
    channels: ['Mathe 5a AR', 'Lehrerzimmer'],
    shows: 'An exam on Thursday from 9:00 to 11:00, with a course and all teachers',
  }),
  timed('Overnight event', [2, 20], [3, 3], {
    channels: ['Lehrerzimmer'],
    shows: 'From Wednesday 20:00 to Thursday 3:00, with all teachers',
  }),
  timed('OverlappingSimpleA', [2, 9], [2, 11], overlapping),
  timed('OverlappingSimpleB', [2, 9.5], [2, 12], overlapping),
  allDay('AllDayEvent', thisWeek(0, 2), { channels: ['5a'], shows: 'The whole Wednesday, with the class 5a' }),
  ...[...'ABCDEF'].map((letter) =>
    allDay(`PersonalReminder${letter}`, thisWeek(0, 1), {
      shows: 'The whole Tuesday, for the teacher who is the administrator, one of six',
    }),
  ),
  timed('ComplexOverlappingA', [1, 12], [1, 13], overlapping),
  timed('ComplexOverlappingB', [1, 12], [1, 14], overlapping),
  timed('ComplexOverlappingC', [1, 13], [1, 15], overlapping),
  timed('ComplexOverlappingD', [1, 14], [1, 16], overlapping),
  timed('ComplexOverlappingE', [1, 15], [1, 15.5], overlapping),
  timed('OrganizerOnly', [0, 9], [0, 10], {
    shows: 'Monday from 9:00 to 10:00, for the teacher who is the administrator only',
  }),
  timed('TeacherInvitesParent', [0, 10], [0, 11], {
    users: ['parent1'],
    shows: 'Monday from 10:00 to 11:00, the teacher who is the administrator with a parent',
  }),
  timed('TeacherInvitesStudent', [0, 11], [0, 12], {
    users: ['student5b1'],
    shows: 'Monday from 11:00 to 12:00, the teacher who is the administrator with a student',
  }),
]

/**
 * Twelve days from a Monday reach the Friday of the following week.
 */
const holiday = (name: string, weeks: number) =>
  allDay(
    name,
    thisWeek(weeks),
    {
      channels: ['Alle'],
      shows: 'Several days that overlap the range of dates which a calendar fetches, for everybody',
    },
    12,
  )
/**
 * Kept apart from `calendarEventSeeds`, so that shifting does not multiply the holidays.
 */
export const schoolHolidayEvents: readonly SeedEvent[] = [
  holiday('SchoolHolidayPast', -9),
  holiday('SchoolHolidayFuture', 3),
]

/** The same events at the same times of other weeks. */
export function shiftCalendarEvents(weeks: number, direction: 'future' | 'past'): SeedEvent[] {
  const isLater = direction === 'future'
  // Whole weeks keep the weekday and the time of day.
  const shift = (moment: string) =>
    dayjs(moment)
      .add(isLater ? weeks : -weeks, 'week')
      .format()
  // Lists and details are made anew, so the seeds stay unchanged. The name tells the copies apart:
  // 'MathExam5a' becomes 'MathExam5aFuture'.
  return calendarEventSeeds.map(({ users, channels, details }) => ({
    users: [...users],
    channels: [...channels],
    details: {
      ...details,
      name: details.name + (isLater ? 'Future' : 'Past'),
      description: `${details.description}. Takes place in the ${direction}`,
      begins_at: shift(details.begins_at),
      ends_at: shift(details.ends_at),
    },
  }))
}

export const sampleCalendarEvents: SeedEvent[] = [
  ...shiftCalendarEvents(9, 'future'),
  ...shiftCalendarEvents(4, 'past'),
  ...calendarEventSeeds,
  ...schoolHolidayEvents,
]
