import { textsOf } from '@/core/text/texts'

export const shortest = 8
/** from here on nothing is missing */
export const optimal = 10

const { t } = textsOf('register.password.validation')

export const missingText = (password: string) =>
  `${t('length_start')}${shortest - password.length}${t('length_end')}`.trim()

/** A rule for the form: true, or what is wrong. */
export const isLongEnough = (password: string | undefined) =>
  (password ?? '').length >= shortest || missingText(password ?? '')
