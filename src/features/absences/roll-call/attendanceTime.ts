import { dayjs } from '@/core/utils/dates'

export const isTime = (text: string) => dayjs(text, 'HH:mm', true).isValid()

/** A phone's keypad has digits only. */
export const withColon = (typed: string) => typed.replace(/^(\d\d)(\d\d)$/, '$1:$2')
