import { computed, shallowRef } from 'vue'
import type { Id, LessonOfDay } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { me_id } from '@/models/people/me'
import { courses } from '@/models/timetable/courses'
import { useTimetableStore } from '@/store/timetable'

const courseOf = ({ course, course_id }: LessonOfDay) => Number(course?.id ?? course_id)

/** Which of the courses at the same time somebody takes: one question after the other, until nothing is open. */
export function useCourseSelection() {
  const timetable = useTimetableStore()
  const offered = computed(() => courses.findAll(timetable.availableCourses))

  /** What has been said about courses. The others are open. */
  const answers = shallowRef<ReadonlyMap<number, boolean>>(new Map())
  /** the lessons of the questions that have been answered */
  const answered = shallowRef<readonly (readonly LessonOfDay[])[]>([])
  /** the lessons of the present question */
  const question = shallowRef<readonly LessonOfDay[]>([])

  /** Asks for the next lessons at the same time. Nothing counts before the platform has replied. */
  async function ask(next: typeof answers.value, done: typeof answered.value): Promise<boolean> {
    const states = done.flat().map((lesson) => {
      const id = courseOf(lesson)
      return { id, state: next.get(id) ? 'SELECTED' : 'DESELECTED' }
    })
    const { data } = await TimetableApi.getTimetableCurseSelectionConflicts(Number(me_id.value), {
      params: { courses_states: JSON.stringify(states) },
    })
    answers.value = next
    answered.value = done
    question.value = data.lessons
    return data.lessons.length > 0
  }

  const begin = () => ask(answers.value, [])
  /** Takes one course of the question, or none. Answers whether there is another question. */
  const answer = (chosen?: Id | null) =>
    ask(
      new Map([
        ...answers.value,
        ...question.value.map((lesson) => [courseOf(lesson), courseOf(lesson) === Number(chosen ?? NaN)] as const),
      ]),
      [...answered.value, question.value],
    )

  /** Opens an answered question again. What was said about its courses is forgotten, and so are the later questions. */
  function reopen(index: number): void {
    const lessons = answered.value[index]
    if (!lessons) return
    const ids = lessons.map(courseOf)
    answers.value = new Map([...answers.value].filter(([id]) => !ids.includes(id)))
    answered.value = answered.value.slice(0, index)
    question.value = lessons
  }

  const isSelected = (id: Id) => answers.value.get(Number(id)) === true
  const select = (id: Id, takes: boolean) => void (answers.value = new Map([...answers.value, [Number(id), takes]]))

  /** courses that are never at the same time as others, once they have been asked for */
  const single = shallowRef<readonly Id[]>()
  /** They count as taken until the user says otherwise. */
  function findSingle(): readonly Id[] {
    if (!single.value) {
      const open = offered.value.map(({ id }) => id).filter((id) => !answers.value.has(Number(id)))
      if (!open.length) return open
      single.value = open
      for (const id of open) select(id, true)
    }
    return single.value
  }

  return { offered, answers, answered, question, begin, answer, reopen, isSelected, select, findSingle }
}

export type CourseSelection = ReturnType<typeof useCourseSelection>
