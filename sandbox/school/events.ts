/*
 * Builds the demo school's calendar relative to today, so that it has both past and coming events
 * whenever it runs. Tables hold the fixed parts of an event: its day as an offset or a day of the
 * month, times, name and details. plannedEvents and laterEvents turn them into records, with
 * schoolDay keeping events of a single day off weekends, and createEvents joins both under
 * separate ranges of ids.
 */
import { clock } from '../clock.ts'
import type { Event } from '../records/event.ts'
import { day } from '../times.ts'

/**
 * User ids first, then channel ids from EVERYBODY on. ADA and EVERYBODY are both 11 without
 * clashing, as one goes into user_id and the other into channel_ids.
 */
const ANNA = 7
const ADA = 11
const EVERYBODY = 11
const CLASS = 12
const PARENTS = 13
const STAFF = 14

type Plan = [
  inDays: number,
  from: string,
  to: string,
  name: string,
  details: Partial<Event> & Pick<Event, 'user_id' | 'channel_ids'>,
]

/** School days around today. What falls on a weekend moves to Monday. */
function schoolDay(inDays: number, start = clock.today()): string {
  // A copy, so that setDate doesn't move the caller's date.
  const date = new Date(start)
  date.setDate(date.getDate() + inDays)
  // Counts from Monday as 0, so Saturday is 5 and moves by two days, Sunday is 6 and moves by one.
  // Different offsets can land on one day: on a Friday, 1 and 2 both give Monday.
  const late = (date.getDay() + 6) % 7
  if (late > 4) date.setDate(date.getDate() + 7 - late)
  return day(date)
}

const trip: Plan[4] = { user_id: ANNA, channel_ids: [CLASS, PARENTS], category: 'TRIP' }

const PLANS: Plan[] = [
  [
    9,
    '19:00',
    '20:30',
    'Elternabend der 7b',
    {
      user_id: ANNA,
      channel_ids: [PARENTS],
      location: 'Raum 110',
      description: 'Themen sind die **Klassenfahrt** und die Praktika.',
    },
  ],
  [2, '14:30', '16:00', 'Notenkonferenz', { user_id: ADA, channel_ids: [STAFF], location: 'Raum 101' }],
  [0, '15:00', '16:00', 'Theaterprobe', { user_id: ANNA, channel_ids: [CLASS], location: 'Aula' }],
  [1, '09:55', '11:30', 'Deutscharbeit: Fabeln', { user_id: ANNA, channel_ids: [CLASS], category: 'EXAM' }],
  [
    5,
    '00:00',
    '23:59',
    'Wandertag',
    { user_id: ANNA, channel_ids: [CLASS, PARENTS], category: 'TRIP', is_all_day: true },
  ],
  [-6, '17:00', '18:00', 'Schulkonferenz', { user_id: ADA, channel_ids: [STAFF] }],
  [21, '15:00', '19:00', 'Schulfest', { user_id: ADA, channel_ids: [EVERYBODY], location: 'Schulhof' }],
]

/** Longer than a day: from one day to another, counted from today. */
const LONG: [from: string, to: string, name: string, details: Plan[4], days: [number, number]][] = [
  ['08:00', '16:00', 'Klassenfahrt nach Kiel', { ...trip, location: 'Kiel' }, [30, 34]],
  [
    '18:00',
    '08:30',
    'Lesenacht',
    { ...trip, location: 'Bücherei', description: 'Bitte Schlafsack mitbringen.' },
    [12, 13],
  ],
  ['00:00', '23:59', 'Projektwochen', { user_id: ADA, channel_ids: [EVERYBODY], is_all_day: true }, [42, 55]],
]

/** The same every month, half a year to both sides. */
const MONTHLY: [day: number, from: string, to: string, name: string, details: Plan[4]][] = [
  [6, '14:30', '16:00', 'Dienstbesprechung', { user_id: ADA, channel_ids: [STAFF], location: 'Raum 101' }],
  [14, '16:00', '17:30', 'Theater-AG', { user_id: ANNA, channel_ids: [21], location: 'Aula' }],
  [20, '08:00', '09:35', 'Deutscharbeit', { user_id: ANNA, channel_ids: [CLASS], category: 'EXAM' }],
  [26, '19:00', '20:30', 'Sitzung des Fördervereins', { user_id: ADA, channel_ids: [37, STAFF] }],
]
/** Parents whom Anna sees on one afternoon, several at a time. */
const TALKS = ['Familie Keller', 'Familie Yilmaz', 'Familie Demir', 'Familie Lange', 'Familie Vogel', 'Familie Haas']

function laterEvents(): Omit<Event, 'id'>[] {
  // details is spread last so that its category, location or is_all_day replace the defaults.
  const event = (begins_at: string, ends_at: string, name: string, details: Plan[4]) => ({
    name,
    begins_at: `${begins_at}:00`,
    ends_at: `${ends_at}:${ends_at.endsWith('23:59') ? '59' : '00'}`,
    is_all_day: false,
    category: 'MEETING' as const,
    location: null,
    description: null,
    ...details,
  })
  const today = clock.today()
  const monthly = Array.from({ length: 13 }, (_, index) => index - 6).flatMap((month) =>
    MONTHLY.map(([date, from, to, name, details]) => {
      // Date carries a month below 0 or above 11 over into the neighbouring year. The listed days
      // exist in every month, and even the 26th moved by two days stays in its month.
      const monday = new Date(today.getFullYear(), today.getMonth() + month, date)
      const on = schoolDay(0, monday)
      return event(`${on} ${from}`, `${on} ${to}`, name, details)
    }),
  )
  // Unlike schoolDay this leaves weekends alone, so a long event keeps its full length.
  const after = (days: number) => day(new Date(today.getFullYear(), today.getMonth(), today.getDate() + days))
  const long = LONG.map(([from, to, name, details, [first, last]]) =>
    event(`${after(first)} ${from}`, `${after(last)} ${to}`, name, details),
  )
  const talks = TALKS.map((family, index) => {
    // The talks start five minutes apart, from 16:00 to 16:25, and all end at 17:00, so they
    // overlap.
    const from = `${schoolDay(3)} 16:${String(index * 5).padStart(2, '0')}`
    return event(from, `${schoolDay(3)} 17:00`, `Elternsprechtag: ${family}`, { user_id: ANNA, channel_ids: [] })
  })
  return [...monthly, ...long, ...talks]
}

/**
 * Planned events take the ids 1 to 7, and starting the others at 101 leaves room for more. Those
 * follow the order monthly, long, talks, so a new monthly entry shifts the ids behind it.
 */
export const createEvents = (): Event[] => [
  ...plannedEvents(),
  ...laterEvents().map((event, index) => ({ id: 101 + index, ...event })),
]

const plannedEvents = (): Event[] =>
  PLANS.map(([inDays, from, to, name, details], index) => ({
    id: index + 1,
    name,
    begins_at: `${schoolDay(inDays)} ${from}:00`,
    ends_at: `${schoolDay(inDays)} ${to}:${to === '23:59' ? '59' : '00'}`,
    is_all_day: false,
    category: 'MEETING',
    location: null,
    description: null,
    ...details,
  }))
