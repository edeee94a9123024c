import { computed } from 'vue'
import { schoolHas } from '@/models/people/me'

/** Whether the school's surveys have several questions. Those of the older kind have one, and a key of another sort. */
export function useMultiQuestionSurvey() {
  const isMultiQuestionSurveyEnabled = computed(() => schoolHas('channels.survey.multiple_questions'))
  return { isMultiQuestionSurveyEnabled }
}
