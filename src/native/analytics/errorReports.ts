import type { ErrorEvent, EventHint } from '@sentry/vue'
import type { App } from 'vue'
import { connectReports, errorReporter } from '@/core/notices/errorReporter'
import { firstScreen } from '@/core/routing/navigation'
import { settings } from '@/core/settings/settings'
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

/** Queries hold tokens, and what people searched for. */
const withoutQuery = (address: string) => address.replace(/[?#].*/, '')

const secretNames = /pass|token|secret|code|modelValue/i
const hide = (name: string, value: unknown) =>
  secretNames.test(name) && ['string', 'number'].includes(typeof value) ? '[hidden]' : value

/** Neither the address nor what the failing component was given may tell a password, a code or a token. */
export function hideSecrets({ request, contexts }: ErrorEvent): void {
  if (request?.url) request.url = withoutQuery(request.url)
  const component = contexts?.['vue']
  if (component) component['propsData'] = JSON.parse(JSON.stringify(component['propsData'] ?? null, hide))
}

const visitedAddresses = ['url', 'from', 'to']

let app: App | undefined
let agreed = false
let started = false

/** The reports tell what the failing component was given. */
export const reportErrorsOf = (to: App) => void (app = to)

/** Sends error reports, those of before too, once the first screen is there. Only for users who have agreed. */
export async function startErrorReports(): Promise<void> {
  agreed = true
  if (!dsn || started) return
  started = true
  await firstScreen()
  const { addBreadcrumb, captureException, init, setTag, setUser, vueIntegration } = await import('@sentry/vue')
  init({
    dsn,
    environment,
    release,
    integrations: app ? [vueIntegration({ app, attachProps: true })] : [],
    beforeSend(event, hint) {
      hideSecrets(event)
      return agreed ? errorReportFilter(event, hint) : null
    },
    beforeBreadcrumb(breadcrumb) {
      for (const name of visitedAddresses) {
        const address: unknown = breadcrumb.data?.[name]
        if (typeof address === 'string') breadcrumb.data![name] = withoutQuery(address)
      }
      return breadcrumb
    },
  })
  connectReports({
    followUser: (id, slink) => setUser({ id, school: slink }),
    setTag,
    addBreadcrumb,
    throwError: captureException,
  })
  errorReporter.setTag('version', release)
  errorReporter.setTag('app-type', getDevice())
  errorReporter.setTag('app-version', await getVersion())
  errorReporter.setTag('environment', '')
}

export const stopErrorReports = () => void (agreed = false)
