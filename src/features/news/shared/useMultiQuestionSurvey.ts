import { computed } from 'vue'
import { me } from '@/models/people/me'
import { schoolOf } from '@/models/people/users'

/** Whether the school's surveys have several questions. Those of the older kind have one, and a key of another sort. */
export function useMultiQuestionSurvey() {
  const isMultiQuestionSurveyEnabled = computed(() =>
    // switched off it is "0"
    Boolean(me.value && Number(schoolOf(me.value)?.properties?.['channels.survey.multiple_questions'])),
  )
  return { isMultiQuestionSurveyEnabled }
}
