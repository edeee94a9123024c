import type { ErrorEvent, EventHint } from '@sentry/vue'
import type { App } from 'vue'
import { connectReports, errorReporter } from '@/core/notices/errorReporter'
import { firstScreen } from '@/core/routing/navigation'
import { settings } from '@/core/settings/settings'
import { sleep } from '@/core/utils/sleep'
import { withoutQuery } from '@/core/utils/webAddress'
import { getDevice, getVersion } from '@/native/bridge/shell'

const { errorReportUrl: dsn, environment, version: release } = settings

/** What servers and browsers say every day. Each needs all of its texts. */
const everyday = [
  ['Request failed with status code 40'],
  ['Request failed with status code 503'],
  ["Can't find variable: Initialize"],
  ['InvalidStateError: Failed to execute ', 'there is no application cache to update'],
  ['Navigating to current location', 'is not allowed'],
  ['Redirected when going from', 'via a navigation guard'],
]

export function errorReportFilter(event: ErrorEvent, hint: EventHint): ErrorEvent | null {
  const { message } = Object(hint.originalException) as { message?: unknown }
  const text = typeof message === 'string' ? message : ''
  if (text === 'Network Error' || text === 'NavigationDuplicated') return null
  return everyday.some((parts) => parts.every((part) => text.includes(part))) ? null : event
}

/** What people typed, and who they are, beside keys of all kinds. */
const secretNames = /pass|token|secret|code|value|content|text|message|title|subject|name|mail|phone/i
const isPlain = (value: unknown): boolean =>
  Array.isArray(value) ? value.every(isPlain) : ['string', 'number'].includes(typeof value)
const hide = (name: string, value: unknown) => (secretNames.test(name) && isPlain(value) ? '[hidden]' : value)

/** An address without its query, and without the code of a letter: who has that can register as its owner. */
const harmless = (address: string) => withoutQuery(address).replace(/(\/activate\/)[^/]+/, '$1[hidden]')

/** Neither the address nor what the failing component was given may tell a secret, or anything of a person. */
export function hideSecrets({ request, contexts }: ErrorEvent): void {
  if (request?.url) request.url = harmless(request.url)
  if (request?.headers?.['Referer']) request.headers['Referer'] = harmless(request.headers['Referer'])
  const component = contexts?.['vue']
  if (component) component['propsData'] = JSON.parse(JSON.stringify(component['propsData'] ?? null, hide))
}

const visitedAddresses = ['url', 'from', 'to']

async function startService(app: App, takeOver: () => void): Promise<void> {
  // a screen that never comes is worth a report too
  await Promise.race([firstScreen().catch(() => {}), sleep(10_000)])
  const { addBreadcrumb, captureException, init, setTag, setUser, vueIntegration } = await import('@sentry/vue')
  takeOver()
  init({
    dsn,
    environment,
    release,
    integrations: [vueIntegration({ app, attachProps: true })],
    beforeSend(event, hint) {
      hideSecrets(event)
      return errorReportFilter(event, hint)
    },
    beforeBreadcrumb(breadcrumb) {
      for (const name of visitedAddresses) {
        const address: unknown = breadcrumb.data?.[name]
        if (typeof address === 'string') breadcrumb.data![name] = harmless(address)
      }
      // what was pressed is called after people and files
      if (breadcrumb.category?.startsWith('ui.')) breadcrumb.message = breadcrumb.message?.replace(/\[.*?"\]/gs, '')
      return breadcrumb
    },
  })
  connectReports({
    followUser: (id, slink) => setUser(id === undefined ? null : { id, school: slink }),
    setTag,
    addBreadcrumb,
    throwError: captureException,
  })
  errorReporter.setTag('version', release)
  errorReporter.setTag('app-type', getDevice())
  errorReporter.setTag('app-version', await getVersion())
  errorReporter.setTag('environment', '')
}

/**
 * Reports errors from the start of the application, for everybody; only who has agreed is named. The service is big and
 * comes after the first screen: until then the reports wait.
 */
export function reportErrorsOf(app: App): void {
  if (!dsn) return
  const early = new AbortController()
  const keep = (error: unknown) => {
    console.error(error)
    errorReporter.throwError(error)
  }
  app.config.errorHandler = keep
  addEventListener('error', ({ error }) => errorReporter.throwError(error), { signal: early.signal })
  addEventListener('unhandledrejection', ({ reason }) => errorReporter.throwError(reason), { signal: early.signal })
  startService(app, () => {
    early.abort()
    delete app.config.errorHandler
  }).catch(keep)
}
