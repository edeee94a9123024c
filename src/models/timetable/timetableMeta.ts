import type { Dayjs } from 'dayjs'
import type { TimetableMetaReply } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { dayjs } from '@/core/utils/dates'
import { PlannerModel } from './PlannerModel'
import { plannerHeaders, send, sendOwed } from './plannerQueue'
import { suggestSchoolYearRange } from './schoolYearRange'

type Moment = string | Dayjs | null

/** A project of the planner: one version of a school's timetable. */
export type TimetableMeta = Omit<TimetableMetaReply, 'begins_at' | 'ends_at'> & { begins_at: Dayjs; ends_at: Dayjs }

/** An invalid date falls back to that of the suggested school year. */
const dateOr = (end: 'begins_at' | 'ends_at') => (value?: Moment) => {
  const date = dayjs(value ?? null)
  return date.isValid() ? date : dayjs(suggestSchoolYearRange()[end])
}

export const timetable_meta = new PlannerModel<TimetableMeta, { begins_at: Moment; ends_at: Moment }>({
  name: 'timetable_meta',
  key: 'id',
  blank: () => ({
    id: '',
    school_id: null,
    begins_at: dateOr('begins_at')(),
    ends_at: dateOr('ends_at')(),
    calendar_view: false,
    days_to_show: 5,
    name: null,
  }),
  read: { begins_at: dateOr('begins_at'), ends_at: dateOr('ends_at') },
})

export const getProjectName = ({ begins_at, ends_at }: Pick<TimetableMeta, 'begins_at' | 'ends_at'>) =>
  `${begins_at.format('YYYY')} / ${ends_at.format('YYYY')}`

/** Makes the open version the timetable that everybody sees, with all changes that the screen shows, or not at all. */
export async function publishTimetable({ showMessages = true } = {}) {
  const headers = { ...plannerHeaders.value }
  await sendOwed(headers['version-uuid'])
  return send((options) => TimetableApi.postTimetableEditorPublish({}, { ...options, showMessages }), headers)
}
