/*
 * Checks the dates that pages begin with and turn to, and the spans of days that are fetched
 * around them. The views are built by one helper, and the spans of the last test build on each
 * other: what the first one holds decides which views need more and what a later span can be
 * joined to.
 */
import { expect, it } from 'vitest'
import { daysWithItems, pageStart, turned, weeksOfMonth, type GridView, type ViewType } from './pages'
import { extended, holds, spanAround } from './span'

const view = (viewType: ViewType, startDate: string, daysToShow = 5): GridView => ({ viewType, startDate, daysToShow })

// The three dates are the page before, the shown one and the page after. With five days Friday the
// 17th is followed by Monday the 20th, with six by Saturday the 18th.
it.each([
  ['a week over New Year', view('week', '2025-01-08'), '2024-12-30', '2025-01-06', '2025-01-13'],
  ['a month', view('month', '2025-03-15', 7), '2025-02-01', '2025-03-01', '2025-04-01'],
  ['a Monday', view('day', '2025-01-13'), '2025-01-10', '2025-01-13', '2025-01-14'],
  ['a Friday', view('day', '2025-01-17'), '2025-01-16', '2025-01-17', '2025-01-20'],
  ['a Friday before a Saturday with something', view('day', '2025-01-17', 6), '2025-01-16', '2025-01-17', '2025-01-18'],
  ['a free Saturday', view('day', '2025-01-18'), '2025-01-17', '2025-01-18', '2025-01-20'],
  ['a Monday where weeks have one day', view('day', '2025-01-13', 1), '2025-01-06', '2025-01-13', '2025-01-20'],
])('turns %s', (_, shown, before, start, after) =>
  expect([turned(shown, -1), pageStart(shown), turned(shown, 1)]).toEqual([before, start, after]),
)

// The three dates lie in weeks 2, 3 and 4. The last has no items and falls back to the least
// number, 5.
it('shows a weekend in which something happens', () => {
  const item = (week: number, weekday: number) => ({ id: 1, week, weekday, minutes_begins_at: 0, minutes_ends_at: 1 })
  const items = [item(2, 3), item(2, 7), item(3, 6)]
  expect(['2025-01-08', '2025-01-15', '2025-01-22'].map((date) => daysWithItems(items, date))).toEqual([7, 6, 5])
})

// 1 March 2025 is a Saturday, so its week begins on 24 February. The sixth Monday is 31 March, and
// its Sunday, 6 April, ends the span.
it('begins a month with the week of its first day', () => {
  expect([weeksOfMonth('2025-03-15')[0], weeksOfMonth('2025-03-15')[5]]).toEqual(['2025-02-24', '2025-03-31'])
  expect(spanAround(view('month', '2025-03-15'))).toEqual({ begins_at: '2025-02-24', ends_at: '2025-04-06' })
})

it('knows when a week has to be fetched, and never counts days that were not', () => {
  const first = spanAround(view('week', '2025-01-08'))
  expect(first).toEqual({ begins_at: '2024-12-16', ends_at: '2025-02-02' })
  // The neighbours have to be held too: from 27 January the next week ends on 9 February, after
  // the held 2 February.
  const held = (date: string, viewType: ViewType = 'week') => holds(first, view(viewType, date))
  expect(['2024-12-18', '2024-12-25', '2025-01-20', '2025-01-27'].map((date) => held(date))).toEqual([
    false,
    true,
    true,
    false,
  ])
  expect([held('2025-01-30', 'day'), held('2025-01-31', 'day'), held('2025-01-08', 'month')]).toEqual([
    true,
    false,
    false,
  ])

  const next = spanAround(view('week', '2025-01-27'))
  expect(extended(first, next)).toEqual({ begins_at: '2024-12-16', ends_at: '2025-02-23' })
  // This span begins on 12 May, long after 2 February, so the first one is dropped.
  const far = spanAround(view('week', '2025-06-02'))
  expect(extended(first, far)).toEqual(far)
})
