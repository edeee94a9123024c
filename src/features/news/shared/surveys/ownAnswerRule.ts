import { appConstants } from '@/core/settings/appConstants'
import { t, textsOf } from '@/core/text/texts'

const { maxCharacters } = appConstants.survey

/** What is wrong with an answer in somebody's own words, if anything is. */
export function ownAnswerRule(answer: string): true | string {
  const { t: say } = textsOf('survey.free_text.modal')
  const { length } = answer.trim()
  if (!length) return say('invalid_feedback')
  return length <= maxCharacters || t('validations.messages.max', { field: say('title'), value: maxCharacters })
}
