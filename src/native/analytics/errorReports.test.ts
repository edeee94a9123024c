import type { ErrorEvent } from '@sentry/vue'
import { expect, it } from 'vitest'
import { errorReportFilter, hideSecrets } from './errorReports'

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

it('reports a component without what people typed into it, and without codes and tokens', () => {
  const user = { id: 7, code: 'leni-2345', authToken: '7.abc' }
  const report: ErrorEvent = {
    ...event,
    request: { url: 'https://kivo.example/monitor/view?token=22-sub' },
    contexts: { vue: { componentName: 'PasswordInputField', propsData: { modelValue: 'geheim', open: true, user } } },
  }
  hideSecrets(report)
  expect(report.request?.url).toBe('https://kivo.example/monitor/view')
  const hidden = '[hidden]'
  expect(report.contexts?.['vue']).toEqual({
    componentName: 'PasswordInputField',
    propsData: { modelValue: hidden, open: true, user: { id: 7, code: hidden, authToken: hidden } },
  })
})
