/*
 * Sorts a handful of channels into the sections of the chat list and compares their names, which
 * say what each one stands for.
 */
import { expect, it } from 'vitest'
import { channels } from '@/models/chat/channels'
import { sectionsOf } from './sections'

const channel = (name: string, activity_at: string | null, meta = {}, updated_at = '2024-05-01 08:00:00') =>
  channels.make({ name, activity_at, updated_at, created_at: '2024-01-01 08:00:00', meta })

/**
 * The two named 'new' share their activity, so the time of the last change decides between them.
 */
const all = [
  channel('old', '2024-05-01 09:00:00'),
  channel('silent', null),
  channel('pinned and lively', '2024-06-01 09:00:00', { is_pinned: true }),
  channel('pinned and silent', null, { is_pinned: true }),
  channel('new, changed before', '2024-05-02 09:00:00', { last_unread_count: 150 }),
  channel('new, changed later', '2024-05-02 09:00:00', {}, '2024-05-02 10:00:00'),
  channel('marked', '2024-04-01 09:00:00', { is_unread: true, last_unread_count: 0 }),
]
/**
 * Relies on the order in which sectionsOf() builds its result: pinned, active, inactive.
 */
const names = (sections: ReturnType<typeof sectionsOf>) =>
  Object.values(sections).map((section: typeof all) => section.map(({ name }) => name))

it('puts each channel into one section, the latest first', () => {
  // Among the pinned, silent ones come before lively ones, whatever their dates.
  expect(names(sectionsOf(all))).toEqual([
    ['pinned and silent', 'pinned and lively'],
    ['new, changed later', 'new, changed before', 'old', 'marked'],
    ['silent'],
  ])
})

it('keeps what is unread, by messages or by mark', () => {
  // One has a count of 150; the other has 0 but carries the mark.
  expect(names(sectionsOf(all, true))).toEqual([[], ['new, changed before', 'marked'], []])
})
