import { t } from '@/core/text/texts'

/** Says that a field must not stay empty, if it is. */
export const missing = (text: string, field: string) =>
  text.trim() ? '' : t('validations.messages.required', { field })
