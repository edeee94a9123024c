import type { ErrorEvent as Report } from '@sentry/vue'
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { errorReporter } from '@/core/notices/errorReporter'
import { analytics } from './analytics'
import { errorReportFilter, hideSecrets, reportErrorsOf } from './errorReports'

const service = vi.hoisted(() => ({
  init: vi.fn(),
  captureException: vi.fn(),
  setUser: vi.fn(),
  setTag: vi.fn(),
  addBreadcrumb: vi.fn(),
  vueIntegration: vi.fn(),
}))
vi.mock('@sentry/vue', () => service)
vi.mock('@/core/settings/settings', async (original) => {
  const { settings } = await original<typeof import('@/core/settings/settings')>()
  return { settings: { ...settings, errorReportUrl: 'https://key@reports.example/1' } }
})

const event = { type: undefined } as Report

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
  const user = { id: 7, code: 'leni-2345', authToken: '7.abc', firstname: 'Leni', is_admin: false }
  const message = { uuid: 'a', content: 'Bin krank', content_rendered: '<p>Bin krank</p>' }
  const report: Report = {
    ...event,
    request: {
      url: 'https://kivo.example/monitor/view?token=22-sub',
      headers: { Referer: 'https://kivo.example/goethe/register/activate/leni-2345-6789' },
    },
    contexts: {
      vue: {
        componentName: 'PasswordInputField',
        propsData: { modelValue: 'geheim', open: true, user, message, names: ['Leni'] },
      },
    },
  }
  hideSecrets(report)
  expect(report.request).toEqual({
    url: 'https://kivo.example/monitor/view',
    headers: { Referer: 'https://kivo.example/goethe/register/activate/[hidden]' },
  })
  const hidden = '[hidden]'
  expect(report.contexts?.['vue']).toEqual({
    componentName: 'PasswordInputField',
    propsData: {
      modelValue: hidden,
      open: true,
      user: { id: 7, code: hidden, authToken: hidden, firstname: hidden, is_admin: false },
      message: { uuid: 'a', content: hidden, content_rendered: hidden },
      names: hidden,
    },
  })
})

it('reports the crash of a visitor, also one from before the service was there, and names only who has agreed', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const crash = new Error('The sign-in page broke')
  const app = createApp({
    setup() {
      throw crash
    },
  })
  reportErrorsOf(app)
  app.mount(document.createElement('div'))
  const early = new ErrorEvent('error', { error: new Error('So did a script') })
  dispatchEvent(early)
  await vi.waitFor(() => expect(service.captureException.mock.calls).toEqual([[crash], [early.error]]))
  expect(service.setUser).not.toHaveBeenCalled()

  errorReporter.followUser(7, 'goethe')
  analytics.stopTracking()
  expect(service.setUser.mock.calls).toEqual([[{ id: 7, school: 'goethe' }], [null]])
})
