/*
 * Checks how dates are written in several languages. The language is shared state, so the steps of
 * the second test build on each other and must keep their order.
 */
import { expect, it } from 'vitest'
import { switchLocale } from '@/core/text/switchLocale'
import { d, dayjs } from './dates'

it.each([
  ['date_daylong_dayshort_monthlong_yearlong', 'Dienstag, 05. März 2024'],
  ['weekday_date_month', 'Dienstag, 05. März'],
  ['weekday_date_month_year', 'Di. 05.03.24'],
  ['week_iso', '10'],
  ['l_lts', '5.3.2024 14:07:00'],
  ['date_empty_format', '2024-03-05T14:07:00+01:00'],
  ['timestamp', '2024-03-05 14:07:00'],
] as const)('writes dates by name: %s', (name, text) => {
  expect(d[name]('2024-03-05T14:07:00')).toBe(text)
  // The same moment in UTC: 13:07 there is 14:07 here, which needs a time zone one hour ahead in
  // March.
  expect(d[name](dayjs('2024-03-05T13:07:00Z'))).toBe(text)
})

it('speaks the language of the texts', async () => {
  const sunday = '2024-03-03'
  expect([d.week(sunday), d.week_iso(sunday), d.weekdaylong(sunday)]).toEqual(['9', '9', 'Sonntag'])
  await switchLocale('en-US')
  expect([d.weekdaylong(sunday), d.l_lts(sunday), dayjs(sunday).format('MMMM')]).toEqual([
    'Sunday',
    '3/3/2024 00:00:00',
    'March',
  ])
  // Outside German the pattern "dd., DD. MMM YYYY" becomes "ddd, D MMM YYYY".
  expect(d.weekdayshort_date_monthshort_yearshort(sunday)).toBe('Sun, 3 Mar 2024')
  await switchLocale('uk')
  expect(d.date_daylong_dayshort_monthlong_yearlong(sunday)).toBe('неділя, 3 березня 2024')
  // No date names can be fetched for Russian, and German is expected instead.
  await switchLocale('ru')
  expect(d.weekdaylong(sunday)).toBe('Sonntag')
})
