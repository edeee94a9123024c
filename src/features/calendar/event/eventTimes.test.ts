/*
 * Checks how the end of an event follows its beginning, which times are stored, and how the
 * captions read. The expected captions are German, so they hold as long as texts and dates come
 * out in that language.
 */
import { expect, it } from 'vitest'
import { getFormattedDateCaptions } from './dateCaptions'
import { movedEnd, storedTimes } from './eventTimes'

const day = '2027-03-10'
const times = (begin: string, end: string, is_all_day = false) => ({ begins_at: begin, ends_at: end, is_all_day })

// A row gives its title, the old beginning, the new one, the old end and the expected end. From
// 00:00:00 to 23:59:59 are 1439 full minutes, the last 59 seconds being cut, so a moved whole day
// ends at 23:59:00.
it.each([
  ['keeps the length', `${day} 09:00:00`, '2027-03-11 09:00:00', `${day} 10:30:00`, '2027-03-11 10:30:00'],
  ['makes a lesson of a whole day', `${day} 00:00:00`, `${day} 10:00:00`, `${day} 23:59:59`, `${day} 10:45:00`],
  ['moves a whole day', `${day} 00:00:00`, '2027-03-12 00:00:00', `${day} 23:59:59`, '2027-03-12 23:59:00'],
  ['minds no clock change', '2027-03-27 10:00:00', '2027-04-03 10:00:00', '2027-03-28 10:00:00', '2027-04-04 10:00:00'],
  ['gives a moment a length', `${day} 09:00:00`, `${day} 11:00:00`, `${day} 09:00:00`, `${day} 11:45:00`],
])('%s when the beginning moves', (_, before, begin, end, moved) => expect(movedEnd(begin, before, end)).toBe(moved))

// In the second row the flag outweighs the clock: 09:00 and 10:00 are widened to whole days.
it.each([
  [times(`${day} 00:00:00`, `${day} 23:59:00`), times(`${day} 00:00:00`, `${day} 23:59:59`, true)],
  [times(`${day} 09:00:00`, '2027-03-12 10:00:00', true), times(`${day} 00:00:00`, '2027-03-12 23:59:59', true)],
  [times(`${day} 00:00:00`, `${day} 17:00:00`), times(`${day} 00:00:00`, `${day} 17:00:00`)],
])('stores %o as %o', (written, stored) => expect(storedTimes(written)).toEqual(stored))

const wednesday = 'Mittwoch, 10. März 2027'
const friday = 'Freitag, 12. März 2027'
it.each([
  [times(`${day} 09:00:00`, `${day} 10:30:00`), [wednesday, '09:00 - 10:30']],
  [times(`${day} 00:00:00`, `${day} 17:00:00`), [wednesday, 'Tagesbeginn - 17:00']],
  [times(`${day} 00:00:00`, `${day} 23:59:59`, true), [wednesday, 'Ganztägig']],
  [times(`${day} 09:00:00`, '2027-03-12 10:00:00'), [`${wednesday} 09:00`, 'bis', `${friday} 10:00`]],
  [times(`${day} 00:00:00`, '2027-03-12 23:59:59', true), [wednesday, 'bis', friday]],
])('says when %o is', (event, captions) => expect(getFormattedDateCaptions(event)).toEqual(captions))
