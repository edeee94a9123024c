/*
 * Checks which school year `getUpcomingSchoolYear` picks when several are planned ahead, listed
 * from newest to oldest.
 */
import { expect, it } from 'vitest'
import type { School } from './schools'
import { getUpcomingSchoolYear } from './schoolYears'

it('leads a school that has planned two years ahead into the next one', () => {
  const schoolyears = ['2028-2029', '2027-2028', '2026-2027', '2025-2026'].map((key, id) => ({ id, key }))
  const inYear = (active_schoolyear_id: number) =>
    getUpcomingSchoolYear({ timetable: { active_schoolyear_id, schoolyears } as School['timetable'] })?.key
  // Ids are positions in the list: after 2 (2026-2027) comes 2027-2028, not the newest. Year 0 has
  // none after it, and 7 is not in the list.
  expect([2, 0, 7].map(inYear)).toEqual(['2027-2028', undefined, undefined])
})
