import { clock } from '../clock.ts'
import type { Event } from '../records/event.ts'
import { day } from '../times.ts'

const [ANNA, ADA] = [7, 11]
const [EVERYBODY, CLASS, PARENTS, STAFF] = [11, 12, 13, 14]

type Plan = [
  inDays: number,
  from: string,
  to: string,
  name: string,
  details: Partial<Event> & Pick<Event, 'user_id' | 'channel_ids'>,
]

/** School days around today. What falls on a weekend moves to Monday. */
function schoolDay(inDays: number): string {
  const date = clock.today()
  date.setDate(date.getDate() + inDays)
  const late = (date.getDay() + 6) % 7
  if (late > 4) date.setDate(date.getDate() + 7 - late)
  return day(date)
}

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

export const createEvents = (): Event[] =>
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
