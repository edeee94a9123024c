import type { Dayjs } from 'dayjs'
import type { PlannerReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import type { CallOptions } from '@/core/http/http'
import { asWritten, momentOf } from '@/core/http/platformTime'
import { d, dayjs } from '@/core/utils/dates'

/**
 * What names a day. For the planner that begins at midnight of the platform, on our screens at that of the device, which may
 * show the time of another country. Times of day stay as they are: a school abroad has them by its own clock.
 */
const dayFields: Record<string, readonly string[]> = {
  lessons: ['date', 'dates'],
  holidays: ['begins_at', 'ends_at'],
  timetable_meta: ['begins_at', 'ends_at'],
}

type Day = number | string | Dayjs | null | undefined
type Turn = (moment: Dayjs) => Dayjs

/** Schools abroad have stored midnight of their own. */
const isMidnight = (moment: Dayjs) => moment.isSame(moment.startOf('day'))
const toDevice: Turn = (moment) => (isMidnight(moment) ? moment : dayjs(asWritten(moment.toDate())))
const toPlatform: Turn = (moment) => momentOf(d.timestamp(moment))

function turnDay(day: Day, turn: Turn): Day {
  if (typeof day === 'number') return turn(dayjs.unix(day)).unix()
  return day && turn(momentOf(day))
}

function turnDays(table: string, row: object, turn: Turn): object {
  const turned: Record<string, unknown> = { ...row }
  for (const field of dayFields[table] ?? []) {
    const value = turned[field] as Day | Day[]
    turned[field] = Array.isArray(value) ? value.map((day) => turnDay(day, turn)) : turnDay(value, turn)
  }
  return turned
}

/** A record with its days as the planner has them. */
export const withPlatformDays = (table: string, row: object) => turnDays(table, row, toPlatform)

/** All that the planner has of the open version, with its days as this device has them. */
export async function currentPlan(options: CallOptions): Promise<PlannerReply> {
  const { data } = await TimetableApi.getTimetableEditorCurrent(options)
  // there are many lessons, and few days
  const known = new Map<number, Dayjs>()
  const turn: Turn = (moment) => {
    const turned = known.get(moment.valueOf()) ?? toDevice(moment)
    known.set(moment.valueOf(), turned)
    return turned
  }
  const plan: Record<string, object[] | undefined> = { ...data }
  for (const table of Object.keys(dayFields)) plan[table] = plan[table]?.map((row) => turnDays(table, row, turn))
  return plan
}
