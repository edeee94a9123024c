import { computed, reactive } from 'vue'
import type { GradeReply } from '@/api/replies/timetable'
import { useLoad } from '@/core/http/useLoad'
import { getAvailableGrades } from '@/models/people/account'

export type ChildGrades = ReturnType<typeof useChildGrades>

/** The classes that a child can be in: those that an earlier step has got, else the platform is asked for them. */
export function useChildGrades(childId: () => number | undefined, given: () => readonly GradeReply[] = () => []) {
  const { data, failed, load } = useLoad(
    () => (given().length ? undefined : childId()),
    async (id) => (id ? getAvailableGrades(id) : []),
  )
  const options = computed(() => (given().length ? given() : (data.value ?? [])))
  return reactive({ options, failed, load })
}
