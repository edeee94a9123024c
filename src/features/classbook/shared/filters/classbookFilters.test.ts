/*
 * Checks the way from the query of an address to the parameters of a request, and which chips a
 * list gets from the offers of the server.
 */
import { expect, it } from 'vitest'
import { chipsOf, paramsOf, readFilters, type ListKind } from './classbookFilters'

/**
 * Drops parameters that are undefined, since `toEqual` on the rest should show just what is sent.
 */
const sent = (kind: ListKind, query: Parameters<typeof readFilters>[0]) =>
  Object.fromEntries(Object.entries(paramsOf(kind, readFilters(query))).filter(([, value]) => value !== undefined))

it.each([
  ['entries', { filters: 'ALL' }, {}],
  [
    'entries',
    { filters: 'CUSTOM', begins_at: '2027-02-01 00:00:00', entity: 'grades' },
    { begins_at: '2027-02-01 00:00:00' },
  ],
  ['entries', { filters: 'is_open' }, { is_open: '1' }],
  ['absences', { filters: 'UNEXCUSED' }, { absence_type_state: 'UNEXCUSED' }],
  ['homeworks', { filters: 'is_open' }, {}],
  ['entries', { filters: 'unknown', with_deleted: 'perhaps' }, {}],
  ['absences', { absence_types: ['3', '12'], with_deleted: 'true' }, { absence_type: '3|12', with_deleted: 1 }],
  ['notices', { notice_categories: 'praise', with_deleted: 'false' }, { notice_categories: 'praise' }],
  ['statistics', { grades_enrollment_id: '7' }, { grades_enrollment_id: '7' }],
] as const)('asks for %s with what the address says: %o', (kind, query, params) => {
  // The cast is needed because `as const` makes the arrays in the table readonly, which the type
  // of a query does not accept.
  expect(sent(kind, query as never)).toEqual(params)
})

it.each([
  ['entries', { is_open: true }, ['ALL', 'is_open', 'CUSTOM']],
  ['absences', { excused: 1, pending: 1, unexcused: 0 }, ['ALL', 'EXCUSED', 'PENDING', 'CUSTOM']],
  ['homeworks', { is_open: true }, ['CUSTOM']],
] as const)('offers for %s what the server has: %o', (kind, offers, chips) => {
  // Offers are looked up in lower case, so `EXCUSED` shows for `excused: 1`, while `unexcused: 0`
  // is falsy and adds no chip.
  expect(chipsOf(kind, offers)).toEqual(chips)
})
