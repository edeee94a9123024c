import type { RouteLocationNormalized } from 'vue-router'
import { errorReporter } from '@/core/notices/errorReporter'
import { currentRoute } from '@/core/routing/navigation'
import { settings } from '@/core/settings/settings'
import { sha256 } from '@/core/utils/sha256'
import { getDevice } from '@/native/bridge/shell'
import { command, forgetCommands, loadClient } from './client'
import { tracked, type TrackedUser } from './trackedPeople'

type Segmentation = Record<string, unknown>

const { url, key: mainKey, pushTrackingKey } = settings.analytics
/** Application keys of the further counts that the service keeps. */
const tokens: Record<string, string | undefined> = { pushTracking: pushTrackingKey }

let initialized = false
let active = false
let pageChangeTimeout: ReturnType<typeof setTimeout> | undefined

/** Counts what a user does who has agreed to it. A build without a key counts nothing. */
async function init(user?: TrackedUser): Promise<void> {
  if ((active && initialized) || !user || !url || !mainKey) return
  const before = [active, initialized] as const
  // from here on events wait for the client
  active = initialized = true
  try {
    const school = tracked.people?.schoolOf(user)
    const fingerprint = await sha256(String(user.id))
    const client = await loadClient()
    // withdrawn meanwhile
    if (!active) return
    client.init({
      app_key: mainKey,
      url,
      app_version: settings.version,
      // or the client would go on as whoever used this browser before
      clear_stored_id: true,
      device_id: user.analytics_uses_hash ? fingerprint : String(user.id),
      city: school?.name,
      getViewName: getCurrentRoute,
      getViewUrl: getCurrentRoute,
    })
    command('track_sessions')
    generateAdditionalInstances()
    command('user_details', {
      name: user.meta.displayname,
      organization: school?.name,
      gender: user.sex,
      custom: { type: user.type },
    })
    if (!user.analytics_uses_hash) await changeDeviceId(fingerprint)
  } catch (failure) {
    ;[active, initialized] = before
    errorReporter.throwError(failure)
  }
}

function generateAdditionalInstances(): void {
  for (const key of Object.values(tokens))
    if (key) void loadClient().then((client) => client.init({ app_key: key, url }))
}

async function startTracking(user?: TrackedUser): Promise<void> {
  await init(user)
  if (active) (await loadClient()).opt_in()
}

function stopTracking(): void {
  errorReporter.followUser()
  if (!active) return
  active = false
  forgetCommands()
}

/** The name under which a screen is counted. */
const getRouteName = (route: RouteLocationNormalized) => route.meta.routeNameForTracking?.(route) || String(route.name)

function getCurrentRoute(): string {
  const route = currentRoute()
  return route ? getRouteName(route) : ''
}

/** Several changes in one go are one view, of the screen that stays. */
function handleRouteNavigation(to: RouteLocationNormalized, from: RouteLocationNormalized): void {
  if (to.path === from.path && getRouteName(to) === getRouteName(from)) return
  clearTimeout(pageChangeTimeout)
  pageChangeTimeout = setTimeout(trackNewPageView)
}

function trackNewPageView(): void {
  if (active) command('track_pageview', getCurrentRoute(), null, getStandardSegmentations())
}

function getStandardSegmentations(): Segmentation {
  const me = tracked.people?.me()
  if (!me) return {}
  const { 'view-classbook': has_view_classbook, 'manage-users': has_manage_users } = me.can
  return { user_type: me.type, ...whereabouts(me), has_view_classbook, has_manage_users }
}

const whereabouts = (user: TrackedUser) => ({
  schoolId: user.school_id,
  slink: tracked.people?.schoolOf(user)?.slink,
  device: getDevice(),
})

/** Records something that happened, under `pushTracking` for what was pushed to us. */
function addEvent(key: string, segmentation: Segmentation = {}, instance = ''): void {
  if (!active) return
  const me = tracked.people?.me()
  if (!me) return reportMissingUser(key)
  const event = { key, count: 1, sum: 1, segmentation: { type: me.type, ...whereabouts(me), ...segmentation } }
  command(tokens[instance] ?? mainKey, 'add_event', event)
}

function reportMissingUser(event: string): void {
  const { signedIn, stored } = tracked.people?.ids() ?? {}
  for (const message of [`No user for "${event}"`, `Signed in: ${signedIn}`, `Stored: ${stored?.join()}`])
    errorReporter.addBreadcrumb({ category: 'analytics', message, level: 'error' })
  errorReporter.throwError('addEvent() failed')
}

function reportFeedback(given: { feedbackName: string; rating: number; comment?: string }): void {
  const { feedbackName: widget_id, rating, comment } = given
  if (active) command('recordRatingWidgetWithID', { widget_id, rating, comment })
}

/** Goes on under another name, with what was counted so far when `merge` is set. */
async function changeDeviceId(id: string, merge = true): Promise<void> {
  await tracked.people?.setAnalyticsHashStatus(true)
  ;(await loadClient()).change_id(id, merge)
}

export const analytics = {
  init,
  startTracking,
  stopTracking,
  handleRouteNavigation,
  trackNewPageView,
  getRouteName,
  getCurrentRoute,
  getStandardSegmentations,
  addEvent,
  reportFeedback,
  changeDeviceId,
  generateAdditionalInstances,
}
