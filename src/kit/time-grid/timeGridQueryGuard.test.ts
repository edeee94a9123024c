/*
 * Checks which query the guard answers with for complete, partial and unusable addresses. Each
 * case is written as a query string, parsed into a route for the guard, and the answer is turned
 * back into a string.
 */
import { expect, it } from 'vitest'
import type { RouteLocationNormalized } from 'vue-router'
import { d } from '@/core/utils/dates'
import { monday } from './pages'
import { timeGridQueryGuard } from './timeGridQueryGuard'

const today = d.yearlong_month_date()

// Keys are compared in their order too: those given keep their place and missing ones follow.
// "Month" is answered although only its capital letter differs, and 9 days fall back to 5.
it.each([
  ['nothing', '', `viewType=week&daysToShow=5&startDate=${monday(today)}`],
  ['a remembered month', 'viewType=month', `viewType=month&daysToShow=7&startDate=${today}`],
  ['a remembered day', 'viewType=day', `viewType=day&daysToShow=5&startDate=${today}`],
  [
    'large letters',
    'viewType=Month&daysToShow=7&startDate=2025-01-08',
    'viewType=month&daysToShow=7&startDate=2025-01-08',
  ],
  ['too many days', 'viewType=day&daysToShow=9&startDate=2025-01-08', 'viewType=day&daysToShow=5&startDate=2025-01-08'],
  ['no view', 'viewType=year&daysToShow=3&startDate=2025-01-08', 'viewType=week&daysToShow=3&startDate=2025-01-08'],
  ['no date', 'viewType=week&daysToShow=5&startDate=soon', `viewType=week&daysToShow=5&startDate=${monday(today)}`],
  ['all', 'viewType=week&daysToShow=6&startDate=2025-01-08', undefined],
])('completes an address that says %s', async (_, given, expected) => {
  const query = Object.fromEntries(new URLSearchParams(given))
  const to = { name: 'calendar-grid', params: {}, query, hash: '' } as unknown as RouteLocationNormalized
  const answer = (await timeGridQueryGuard(to, to)) as { query: Record<string, string> } | undefined
  // No answer stays undefined, which is what a complete address expects.
  expect(answer && new URLSearchParams(answer.query).toString()).toBe(expected)
})
