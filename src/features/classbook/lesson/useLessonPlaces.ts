/*
 * Works out the routes that lead away from a lesson and goes there. The same `timetable` decision
 * serves the roll call and the neighbouring lesson, so both open in the timetable the user came
 * from where that is possible. Whether the lesson is already open as a page decides if the route's
 * own ids and dates are used or new ones are made from the entry.
 */
import { computed } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import type { EntryReply } from '@/api/replies/classbook'
import type { Id } from '@/api/replies/timetable'
import { can } from '@/core/utils/can'
import { d, dayjs } from '@/core/utils/dates'
import { me, mySchool } from '@/models/people/me'
import { getSchoolYearByClassbokId } from '@/models/people/schools'
import { analytics } from '@/native/analytics/analytics'

/** How the timetable names a lesson of one day. */
const lessonItemId = ({ lesson_id, begins_at }: EntryReply) =>
  `${lesson_id}-${dayjs(begins_at).startOf('day').unix()}-0`

/** Where a lesson leads to: its roll call, its notices, and the lessons beside it. */
export function useLessonPlaces(entry: () => EntryReply) {
  const route = useRoute()
  const router = useRouter()
  const isOpen = () => route.name === 'course-details'

  /** in whose timetable lessons open */
  const timetable = computed((): { entity: string; id: Id } => {
    // The order matters: the timetable in the route if it is the open lesson's or the user's own,
    // then the user's own if he teaches the lesson, then the first class, the first teacher and at
    // last the course.
    const { entity, id } = route.params
    const { grades, teacher_shortcuts, course_id } = entry()
    // Without a user this is 0, an id that stands for nobody here.
    const mine = me.value?.id ?? 0
    const shortcut = me.value?.shortcut_id
    if (isOpen() || (entity === 'users' && Number(id) === mine)) return { entity: String(entity), id: Number(id) }
    if (shortcut && teacher_shortcuts.includes(shortcut)) return { entity: 'users', id: mine }
    if (grades[0]) return { entity: 'grades', id: grades[0].id }
    if (teacher_shortcuts[0]) return { entity: 'teachers', id: teacher_shortcuts[0] }
    return { entity: 'courses', id: course_id ?? '' }
  })

  return {
    openAbsences: () => {
      const { id, begins_at } = entry()
      const lessonId = isOpen() ? String(route.params['lessonId']) : lessonItemId(entry())
      // The roll call starts with the week of the lesson: Wednesday, 8 May 2024, gives Monday, 6
      // May.
      const monday = d.yearlong_month_date(dayjs(begins_at).startOf('isoWeek'))
      return router.push({
        name: 'classbook-absences',
        params: { ...timetable.value, entryId: id, lessonId },
        query: { startDate: isOpen() ? route.query['startDate'] : monday },
      })
    },
    openNotices: () => {
      const { classbook_id, grades, course_id } = entry()
      // Leaves `book` undefined while the school is not known or has no year with this class book.
      const book = mySchool.value && getSchoolYearByClassbokId(mySchool.value, classbook_id)?.classbook
      // pupils and parents see their courses, but no whole class
      const grade = !course_id || !book || can('view-grades', book) ? grades[0]?.id : undefined
      // Without a class the notices of the course open, so entity and id below always fit
      // together.
      const entity = grade ? 'grades' : 'courses'
      return router.push({
        name: 'classbook-entity-entries-comments',
        params: { classbook: classbook_id, entity, id: grade ?? course_id ?? '' },
        query: { entity },
      })
    },
    // From an open lesson the page is replaced, so going back does not lead through its
    // neighbours. A start date already in the route wins over the one of the entry, because the
    // query is spread last.
    openLesson: (lesson: EntryReply) => {
      analytics.addEvent('classbook-double-lesson-open-lesson')
      return router.push({
        name: 'course-details',
        params: { ...timetable.value, lessonId: lessonItemId(lesson) },
        query: { startDate: d.yearlong_month_date(entry().begins_at), ...route.query },
        replace: isOpen(),
      })
    },
  }
}
