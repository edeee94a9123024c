import dayjs, { type ConfigType } from 'dayjs'
import isoWeek from 'dayjs/plugin/isoWeek'
import localizedFormat from 'dayjs/plugin/localizedFormat'
import weekOfYear from 'dayjs/plugin/weekOfYear'
import 'dayjs/locale/de'
import { watch } from 'vue'
import type { Language } from '@/core/text/locales'
import { language } from '@/core/text/texts'

for (const plugin of [isoWeek, localizedFormat, weekOfYear]) dayjs.extend(plugin)

const names: Record<Exclude<Language, 'de'>, () => Promise<unknown>> = {
  en: () => import('dayjs/locale/en-gb'),
  es: () => import('dayjs/locale/es'),
  tr: () => import('dayjs/locale/tr'),
  uk: () => import('dayjs/locale/uk'),
  fr: () => import('dayjs/locale/fr'),
  it: () => import('dayjs/locale/it'),
}
/** Fetches the names of days and months, before the language changes. */
export const loadDateNames = async (code: string) => void (await names[code as keyof typeof names]?.())

// before anything is drawn in the new language
watch(language, (code) => dayjs.locale(code === 'en' ? 'en-gb' : code), { flush: 'sync', immediate: true })

export { dayjs }

const patterns = {
  date_time: 'DD.MM.YY HH:mm',
  date_without_year_time: 'DD.MM. HH:mm',
  date_daylong_without_year_time: 'DD. MMMM HH:mm',
  date: 'DD.MM.YY',
  hour_minute: 'HH:mm',
  date_daylong_dayshort_monthlong_yearlong: 'dddd, DD. MMMM YYYY',
  date_daylong_hour_minute: 'dddd HH:mm',
  date_yearlong: 'DD.MM.YYYY',
  date_written: 'LL',
  date_monthshort_yearlong: 'DD. MMM YYYY',
  dateshort_monthshort: 'D. MMM',
  date_monthshort: 'DD. MMM',
  date_month_long: 'DD MMMM',
  weekday_date_month: 'dddd, DD. MMM',
  weekday_date_month_hour_minute: 'dddd, DD. MMM, HH:mm',
  weekday_date_month_year: 'dd. DD.MM.YY',
  weekdayshort_date_month: 'dd, DD.MM',
  date_dayshort_monthshort: 'DD.MM.',
  weekdayshort_date_monthshort_yearshort: 'dd., DD. MMM YYYY',
  weekdaylong: 'dddd',
  yearlong: 'YYYY',
  weekday_short: 'dd',
  date_day: 'DD',
  month_short: 'MMM',
  monthlong_yearlong: 'MMMM YYYY',
  timestamp: 'YYYY-MM-DD HH:mm:ss',
  yearlong_month_date: 'YYYY-MM-DD',
  date_empty_format: undefined,
  l_lts: 'l LTS',
  minute_seconds: 'mm:ss',
}

/** Whoever shows a date is drawn again in the next language. */
const read = (value?: ConfigType) => dayjs(value).locale(language.value === 'en' ? 'en-gb' : language.value)

/** Two letters of a weekday are enough in German and Ukrainian only. */
const weekday = () => (language.value === 'uk' ? 'dd' : 'ddd')

/** Only German has a dot after the day. With one, a month in Ukrainian would stand in the wrong case. */
const spoken = (pattern?: string) =>
  language.value === 'de' ? pattern : pattern?.replace(/^dd\./, weekday()).replace(/DD?\.? (?=MMM)/, 'D ')

type Format = (value?: ConfigType) => string

/** Dates in words, in the present language. Without a value each says what is now. */
export const d = {
  ...(Object.fromEntries(
    Object.entries(patterns).map(([name, pattern]) => [name, (value) => read(value).format(spoken(pattern))]),
  ) as Record<keyof typeof patterns, Format>),
  week: ((value) => String(read(value).week())) as Format,
  week_iso: ((value) => String(read(value).isoWeek())) as Format,
}
