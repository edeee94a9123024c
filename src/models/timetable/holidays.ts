/*
 * Sets up the planner model for holidays, keyed by id and given its fetch address.
 */
import type { HolidayReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { dayjs } from '@/core/utils/dates'
import { PlannerModel } from './PlannerModel'

export type Holiday = HolidayReply

export const holidays = new PlannerModel<Holiday>(
  {
    name: 'holidays',
    key: 'id',
    // Both ends are Unix seconds, from now to the same time tomorrow.
    blank: () => ({
      id: '',
      name: '',
      shortcut: '',
      begins_at: dayjs().unix(),
      ends_at: dayjs().add(1, 'day').unix(),
      meta: { displayname: null },
    }),
  },
  { fetchUrl: TimetableApi.timetableHolidaysUrl },
)
