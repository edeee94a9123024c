/*
 * Two functions are checked with tables of cases: which status an absence gets, and how its
 * beginning and end are worded in the list and in the history.
 */
import { expect, it } from 'vitest'
import type { AbsenceReply } from '@/api/replies/classbook'
import { absences } from '@/models/classbook/absences'
import { absenceStatus } from './absenceStatus'
import { beginText, endText, periodOf } from './period'

/**
 * The two moments lie an hour apart, so swapping them between `read_at` and `updated_at` decides
 * between "READ" and "UPDATED".
 */
const earlier = '2027-03-10T07:00:00+01:00'
const later = '2027-03-10T08:00:00+01:00'
/**
 * Both are needed for a contact to count: the row with an empty `can` has the date and still gets
 * no status.
 */
const contacted = { last_contacted_at: later, can: { 'notify-parents': 1 } }
const type = (category: string) => ({ category }) as AbsenceReply['type']

it.each([
  [{ deleted_at: later, ...contacted }, 'DELETED'],
  [{ ...contacted, meta: { has_active_parents: false } }, 'MISSING_PARENTS'],
  [{ ...contacted, read_at: later }, 'CONTACTED'],
  [{ ...contacted, can: {} }, undefined],
  [{ read_at: earlier, updated_at: later, type: type('sick') }, 'UPDATED'],
  [{ read_at: later, updated_at: earlier, type: type('sick') }, 'READ'],
  [{ read_at: later, updated_at: earlier, type: type('missing') }, undefined],
])('says what happened last: %o', (fields, status) => {
  expect(absenceStatus(absences.make(fields))).toBe(status)
})

it.each([
  ['2027-03-08 00:00:00', '2027-03-08 23:59:59', '08.03.27'],
  ['2027-03-08 00:00:00', '2027-03-10 23:59:59', '08.03.27 - 10.03.27'],
  ['2027-03-08 08:00:00', '2027-03-08 23:59:59', '08.03.27 08:00 - 08.03.27 Tagesende'],
  ['2027-03-08 00:00:00', '2027-03-09 12:00:00', '08.03.27 Tagesbeginn - 09.03.27 12:00'],
])('says from %s to %s in short', (begins_at, ends_at, text) => {
  // A single whole day yields one element, so `join` adds no dash.
  expect(periodOf({ begins_at, ends_at }).join(' - ')).toBe(text)
})

it.each([
  ['2027-03-08 00:00:00', '2027-03-10 23:59:59', '08.03.27 Tagesbeginn', '10.03.27 Tagesende'],
  ['2027-03-08 08:15:00', '2027-03-08 12:00:00', '08.03.27 08:15', '08.03.27 12:00'],
])('tells in the history on which days an absence from %s to %s was', (begins_at, ends_at, begin, end) => {
  // 23:59:59 is worded as the end of the day, whereas 12:00 keeps its time.
  expect([beginText(begins_at), endText(ends_at)]).toEqual([begin, end])
})
