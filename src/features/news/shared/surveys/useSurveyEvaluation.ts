import { watch } from 'vue'
import { useRoute, useRouter, type Router } from 'vue-router'
import type { Survey } from '@/api/replies/chat'
import { changeQuery } from '@/core/routing/changeQuery'
import { surveyKey } from './surveyKey'

/** Asks the card of a survey for its evaluation. */
export async function openEvaluation(router: Router, survey: Survey): Promise<void> {
  // after a reload the address still has the last wish, and the card hears of changes only
  await changeQuery(router, { voters_list: undefined })
  await changeQuery(router, { voters_list: surveyKey(survey) })
}

/** Menus ask for the evaluation of a survey by the address, which holds its key until the window is closed. */
export function useSurveyEvaluation(key: () => string | number, show: (wanted: boolean) => void) {
  const route = useRoute()
  const router = useRouter()
  const isAskedFor = () => String(route.query.voters_list) === String(key())

  watch(
    () => route.query.voters_list,
    () => show(isAskedFor()),
  )

  /** Takes the wish out of the address, unless another survey is meant by now. */
  return async () => void (isAskedFor() && (await changeQuery(router, { voters_list: undefined })))
}
