import { useRoute, useRouter } from 'vue-router'
import { useTask } from '@/core/http/useTask'
import type { CourseSelection } from './useCourseSelection'

/** Opens the next question once the platform has one, or what comes after the questions. */
export function useNextQuestion<Given extends unknown[]>(
  { answered }: CourseSelection,
  ask: (...given: Given) => Promise<boolean>,
) {
  const route = useRoute()
  const router = useRouter()
  return useTask(async (...given: Given) => {
    const from = route.fullPath
    const hasNext = await ask(...given)
    if (route.fullPath !== from) return // gone elsewhere meanwhile
    await router.push(
      hasNext
        ? { name: 'CourseSelectionOverlapping', params: { i: answered.value.length + 1 } }
        : { name: 'CourseSelectionSingleLessons' },
    )
  })
}
