import { watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { changeQuery } from '@/core/routing/changeQuery'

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
