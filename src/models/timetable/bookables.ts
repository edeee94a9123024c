import type { BookableReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { PlannerModel } from './PlannerModel'

export type Bookable = BookableReply

/** The rooms of a school, and what else can be booked there. */
export const bookables = new PlannerModel<Bookable>(
  {
    name: 'bookables',
    key: 'id',
    blank: () => ({
      id: '',
      school_id: null,
      name: '',
      shortcut: '',
      description: null,
      is_confirmable: false,
      is_custom: false,
      is_public: false,
      meta: { displayname: null },
    }),
  },
  { fetchUrl: TimetableApi.timetableBookablesUrl },
)
