import type { ErrorEvent } from '@sentry/vue'
import { expect, it } from 'vitest'
import { errorReportFilter } from './errorReports'

const event = { type: undefined } as ErrorEvent

it.each([
  ['Request failed with status code 404', false],
  ['Request failed with status code 422', true],
  ['Request failed with status code 503', false],
  ['Network Error', false],
  ['Network Error in the planner', true],
  ['Navigating to current location ("/feed") is not allowed', false],
  ['Navigating to current location', true],
  [undefined, true],
])('tells the makers of "%s": %s', (message, isReported) => {
  const originalException = message === undefined ? undefined : new Error(message)
  expect(errorReportFilter(event, { originalException })).toBe(isReported ? event : null)
})
