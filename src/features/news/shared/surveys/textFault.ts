import { appConstants } from '@/core/settings/constants'
import { t } from '@/core/text/texts'
import { missing } from '../missing'

const { maxCharacters } = appConstants.survey

/** What is wrong with a question or an answer, for the line below its field. */
export function textFault(text: string, field: string, required = true): string {
  if (text.trim().length > maxCharacters) return t('validations.messages.max', { field, value: maxCharacters })
  return required ? missing(text, field) : ''
}
