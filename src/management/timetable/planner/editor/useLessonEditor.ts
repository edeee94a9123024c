/*
 * Holds the draft of a lesson and its course while somebody edits them, and writes both to their
 * stores on saving. Selecting or creating a course fills the draft, and either can be repeated
 * before saving. A lesson that also takes place on other dates is split at the start: the open
 * date becomes the draft, the rest waits until the user saves or deletes. Refusals show a notice,
 * and a save that was refused returns no id.
 */
import { shallowRef } from 'vue'
import { errorReporter } from '@/core/notices/errorReporter'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { courseAlreadyExists, courses, type Course } from '@/models/timetable/courses'
import { courseOf, lessons, lessonsOf, type Lesson, type PlannedLesson } from '@/models/timetable/lessons'
import { onOtherDates, withParticipants, type Place } from '../moveLesson'
import type { PlannedItem } from '../plannedItems'
import type { Chosen, CourseChoice } from './courseChoice'
import { courseFor, joined } from './lessonCourse'
import { timezoneChanged } from './timezoneChanged'

type Complaint =
  | `duplicated_${'lessons' | 'course'}_warning`
  | `${'two_subjects' | 'add_subject' | 'add_timeframe' | 'add_date_day'}_error`
const complain = (about: Complaint) => notice({ type: 'error', text: t(`management.timetable_popover.${about}`) })

/** Tells us what the user can do nothing about. */
function report(lesson: PlannedLesson, fault: string): void {
  errorReporter.addBreadcrumb({ category: 'tt-planner', message: JSON.stringify(lesson), level: 'warning' })
  errorReporter.throwError(`tt-planner: ${fault}`)
}

/**
 * An empty list of dates counts as none, so a new lesson with `dates: []` is compared by its
 * single date.
 */
const datesOf = ({ date, dates }: Pick<Lesson, 'date' | 'dates'>) => (dates?.length ? dates : [date])
function placeOf({ day, date, dates, hour, time_id, time_begins_at, time_ends_at }: Lesson) {
  return { day, date, dates, hour, time_id, time_begins_at, time_ends_at }
}

/** The date that is open becomes a lesson of its own. */
const onlyOn = (date: number | null, lesson: PlannedLesson) => ({
  ...lesson,
  id: crypto.randomUUID(),
  date,
  dates: [date!],
})

/**
 * A lesson and its course while they are edited. Both are copies until they are saved. An opened lesson stays where it is, a
 * new one takes place as told.
 */
export function useLessonEditor(stored: Lesson | undefined, occurs: PlannedItem['occurs'], newPlace: Place) {
  const whole = stored && withParticipants(stored)
  const others = whole && onOtherDates(whole, occurs)
  // With other dates left, the draft gets an id of its own, so that saving it does not replace the
  // lesson that keeps those dates.
  const opened = others ? onlyOn(occurs, whole) : whole
  const lesson = shallowRef(opened)
  const course = shallowRef(opened && courseOf(opened))
  const place: Place & Pick<Lesson, 'dates'> = opened ? placeOf(opened) : { ...newPlace, dates: [] }

  /** What is saved by two quick presses is one lesson. */
  const newId = crypto.randomUUID()

  /** Whether a course has another lesson then. */
  const isTaken = (by: Course) =>
    lessonsOf(by).some(
      (other) =>
        other.id !== stored?.id &&
        other.day === place.day &&
        other.time_begins_at === place.time_begins_at &&
        other.time_ends_at === place.time_ends_at &&
        datesOf(other).some((date) => datesOf(place).includes(date)),
    )

  function selectCourse({ course: chosen, lesson: earlier, teachers, grades, bookables }: CourseChoice): void {
    // This comes before any change, so a refused choice leaves the draft as it was.
    if (isTaken(chosen)) return complain('duplicated_lessons_warning')
    // An opened lesson keeps its other fields. A new one copies them from the earlier lesson, but
    // with an empty id, or saving would overwrite that lesson.
    const start = opened ? lesson.value : { ...lessons.make(), ...earlier, id: '', bookables }
    // The place is spread last, so that the day and times of the earlier lesson do not win.
    lesson.value = { ...start!, teachers, grades, course_id: chosen.id, ...place }
    course.value = joined(chosen, { teachers, grades })
  }

  function createCourse(chosen: Chosen, color: string): void {
    const [subject, ...others] = chosen.subjects
    // A new course needs exactly one subject: none and several are both refused, each with its own
    // notice.
    if (!subject) return complain('add_subject_error')
    if (others.length) return complain('two_subjects_error')
    const { teachers, grades } = chosen
    course.value = { ...courseFor(subject, chosen), color }
    // Unlike a selected course, a new one takes nothing over from an earlier lesson. The id of an
    // opened lesson stays, so saving updates it.
    lesson.value = { ...lessons.make(), id: opened?.id ?? '', teachers, grades, bookables: [], ...place }
  }

  /** The id of the lesson, unless something is wrong with it. */
  function save(): Lesson['id'] | undefined {
    if (!course.value || !lesson.value) return undefined
    if (courseAlreadyExists(course.value)) return void complain('duplicated_course_warning')
    void courses.updateAndPush(course.value)
    // An empty id gives way to the one made when the editor was set up, hence `||` and not `??`.
    // The course id is set here because creating a course leaves it out of the draft.
    const next = { ...lesson.value, id: lesson.value.id || newId, course_id: course.value.id }
    // One of the two times is enough to pass; only a lesson with neither stops here.
    if (!next.time_begins_at && !next.time_ends_at) {
      report(next, 'lesson without time')
      return void complain('add_timeframe_error')
    }
    if (timezoneChanged(next)) {
      report(next, 'lesson date is on a different day')
      return void complain('add_date_day_error')
    }
    void lessons.updateAndPush(next)
    // The remaining dates are written only together with the draft, so leaving the editor without
    // saving does not split the stored lesson.
    if (others) void lessons.updateAndPush(others)
    return next.id
  }

  function deleteLesson(): void {
    // Where other dates remain, deleting means saving the lesson without the open one. It goes
    // entirely only if nothing is left, and for a new lesson nothing happens.
    if (others) void lessons.updateAndPush(others)
    else if (stored) void lessons.deleteAndPush(stored)
  }

  return { lesson, course, selectCourse, createCourse, save, deleteLesson }
}
