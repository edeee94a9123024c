/*
 * Checks what is read from a school's timetable and type, and how its feature switches are stored.
 * The schools are made from three invented years whose ids, dates and class books follow from one
 * number.
 */
import { expect, it } from 'vitest'
import type { SchoolYear } from '@/api/replies/people'
import {
  getCurrentActiveClassbookId,
  getPreviousSchoolYear,
  getSchoolYearByClassbokId,
  isNoSchool,
  schools,
} from './schools'

/**
 * The year 2023 runs from 2023-08-01 to 2024-07-15 and has class book 23.
 */
const year = (id: number): SchoolYear => ({
  id,
  key: `${id}`,
  begins_at: `${id}-08-01`,
  ends_at: `${id + 1}-07-15`,
  classbook: { id: id - 2000 },
  meta: {},
})
/**
 * The years are out of order, so the previous one cannot be told from its place in the list.
 */
const school = (active_schoolyear_id: number) =>
  schools.make({ timetable: { schoolyears: [2024, 2022, 2023].map(year), active_schoolyear_id } })

it('knows the school years, and none of a school without timetable', () => {
  expect([2022, 2023, 2024].map((id) => getPreviousSchoolYear(school(id))?.id)).toEqual([undefined, 2022, 2023])
  expect(getCurrentActiveClassbookId(school(2023))).toBe(23)
  expect(getSchoolYearByClassbokId(school(2023), '22')?.id).toBe(2022)
  const bare = schools.make()
  expect([getPreviousSchoolYear(bare), getCurrentActiveClassbookId(bare), getSchoolYearByClassbokId(bare, 1)]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
})

it('stores feature switches as such, whatever form they came in', () => {
  // `menu_type` is no switch: its '0' stays text, while the 0 of `b` becomes false.
  const sent = { a: '1', b: 0, c: '2', d: 'ja', e: true, f: null, menu_type: '0' }
  const [stored] = schools.insertOrUpdate({ id: 3, properties: sent })
  expect(stored?.properties).toEqual({ a: true, b: false, c: true, d: false, e: true, f: false, menu_type: '0' })
})

it('tells kindergartens and companies from schools', () => {
  const levels = ['KINDERGARDEN', 'COMPANY', 'GYMNASIUM']
  expect([...levels.map((level) => isNoSchool({ type: { level } })), isNoSchool({}), isNoSchool(null)]).toEqual([
    true,
    true,
    false,
    false,
    false,
  ])
})
