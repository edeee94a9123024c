/** What people enter is checked by rules in texts such as 'required|min:2'. */
import * as common from '@vee-validate/rules'
import type { Dayjs } from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import { configure, defineRule } from 'vee-validate'
import { textFor } from '@/core/text/texts'
import { dayjs } from './dates'

// nobody else reads dates in a given form, and the first screens do without it
dayjs.extend(customParseFormat)

type Parameters = unknown[] | object | undefined
type Check = (value: unknown, parameters: Parameters) => boolean | Promise<boolean>

/** A date may also stand by itself. */
const first = (parameters: Parameters) => (Array.isArray(parameters) ? parameters[0] : parameters) as string | undefined
const packed = (value: unknown) => String((value as string | null) ?? '').replace(/\s/g, '')

/** Nothing entered is refused; a missing date to compare with is not. */
const compared = (fits: (entered: Dayjs, other: Dayjs) => boolean): Check => {
  return (value, parameters) => {
    if (!value) return false
    const other = first(parameters)
    return !other || !dayjs(other).isValid() || fits(dayjs(value as string), dayjs(other))
  }
}

const own: Record<string, Check> = {
  date_format: (value, format) => !value || dayjs(value as string, first(format), true).isValid(),
  isSameOrAfter: compared((entered, other) => !entered.isBefore(other)),
  isSameOrBefore: compared((entered, other) => !entered.isAfter(other)),
  isAfter: compared((entered, other) => entered.isAfter(other)),
  isBefore: compared((entered, other) => entered.isBefore(other)),
  // a school year begins in one year and ends in the next
  isInSameYear: compared((entered, other) => entered.year() !== other.year()),
  minLengthNoSpaces: (value, length) => packed(value).length >= Number(first(length)),
  lengthNoSpaces: (value, length) => packed(value).length === Number(first(length)),
  isBase32: (value) => /^[a-z2-7]+=*$/i.test(packed(value)),
  isPhoneNumber: (value) => /^(0\d{7,23}|\+\d[1-9]\d{4,20})$/.test(packed(value).replace(/[()]/g, '')),
}

const { required, min, max, length, email, url, numeric, min_value, max_value, regex, is, confirmed } = common
const standard = { required, min, max, length, email, url, numeric, min_value, max_value, regex, is, confirmed }

/** Makes the rules known to the forms, and says in the user's language which one is broken. */
export function installValidation(): void {
  for (const [name, rule] of Object.entries({ ...standard, ...own })) defineRule(name, rule as never)
  configure({
    generateMessage({ name, label, rule }) {
      const field = label ?? textFor(`validations.attributes["${name}"]`, {}, name)
      const values = { field, value: first(rule?.params) ?? '' }
      const general = textFor(`validations.messages.${rule?.name}`, values, field)
      return textFor(`validations.custom["${name}"].${rule?.name}`, values, general)
    },
  })
}
