import { beforeEach, expect, it, vi } from 'vitest'
import type { RouteLocationNormalized } from 'vue-router'
import { errorReporter } from '@/core/notices/errorReporter'
import { sha256 } from '@/core/utils/sha256'
import { analytics } from './analytics'
import { tracked, type TrackedUser } from './trackedPeople'

const client = vi.hoisted(() => ({
  q: [] as unknown[][],
  init: vi.fn(),
  opt_in: vi.fn(),
  opt_out: vi.fn(),
  change_id: vi.fn(),
}))
// the package wraps its export twice
vi.mock('countly-sdk-web', () => ({ default: { default: client } }))
vi.mock('@/core/settings/settings', async (original) => {
  const { settings } = await original<typeof import('@/core/settings/settings')>()
  const keys = { url: 'https://count.example', key: 'main', pushTrackingKey: 'push' }
  return { settings: { ...settings, analytics: keys, version: '2.1.0' } }
})
vi.mock('@/core/routing/navigation', () => ({
  firstScreen: () => Promise.resolve(),
  currentRoute: () => route('chat'),
}))

const route = (name: string, path = `/${name}`) => ({ name, path, meta: {} }) as RouteLocationNormalized
const ben: TrackedUser = {
  id: 8,
  type: 'STUDENT',
  sex: 'm',
  school_id: 3,
  meta: { displayname: 'Ben Keller' },
  can: { 'view-classbook': 1 },
}
const setAnalyticsHashStatus = vi.fn(() => Promise.resolve())
let me: TrackedUser | undefined

beforeEach(() => {
  me = ben
  tracked.people = {
    me: () => me,
    ids: () => ({ signedIn: 8, stored: [7, 9] }),
    schoolOf: () => ({ name: 'Goethe-Schule', slink: 'goethe' }),
    setAnalyticsHashStatus,
  }
  analytics.stopTracking()
  client.q = []
  vi.clearAllMocks()
})

it('says nothing without a user who has agreed, and nothing after he changed his mind', async () => {
  analytics.addEvent('early')
  await analytics.init()
  expect([client.q, client.init.mock.calls]).toEqual([[], []])

  await analytics.startTracking(ben)
  localStorage.setItem('main/cly_queue', '[{"user_details":"Ben Keller"}]')
  analytics.stopTracking()
  expect(localStorage).toHaveLength(0)
  client.q = []
  analytics.addEvent('late')
  analytics.trackNewPageView()
  analytics.reportFeedback({ feedbackName: 'chat', rating: 5 })
  expect([client.q, client.opt_in.mock.calls.length, client.opt_out.mock.calls.length]).toEqual([[], 1, 1])
})

it('knows a user by his fingerprint, and moves what it has under his id', async () => {
  const fingerprint = await sha256('8')
  expect(fingerprint).toBe('2c624232cdd221771294dfbb310aca000a0df6ac8b66b696d90ef06fdefb64a3')
  await analytics.init(ben)
  expect(client.init).toHaveBeenCalledWith(expect.objectContaining({ app_key: 'main', device_id: '8' }))
  expect(client.change_id).toHaveBeenCalledWith(fingerprint, true)
  expect(setAnalyticsHashStatus.mock.invocationCallOrder[0]).toBeLessThan(client.change_id.mock.invocationCallOrder[0]!)

  analytics.stopTracking()
  await analytics.init({ ...ben, analytics_uses_hash: true })
  expect(client.init).toHaveBeenCalledWith(expect.objectContaining({ app_key: 'main', device_id: fingerprint }))
  expect(client.change_id).toHaveBeenCalledOnce()
})

it('keeps what happens while the client is loaded, each event for its count', async () => {
  const started = analytics.init({ ...ben, analytics_uses_hash: true })
  analytics.addEvent('users-logged-in', { device: 'mine' })
  analytics.addEvent('receive_broadcast', {}, 'pushTracking')
  analytics.addEvent('other', {}, 'nowhere')
  await started
  const events = client.q.filter(([, command]) => command === 'add_event')
  const segmentation = { type: 'STUDENT', schoolId: 3, slink: 'goethe', device: 'mine' }
  expect(events[0]).toEqual(['main', 'add_event', { key: 'users-logged-in', count: 1, sum: 1, segmentation }])
  expect(events.map(([key]) => key)).toEqual(['main', 'push', 'main'])
})

it('reports an event of nobody instead of sending it', async () => {
  await analytics.init({ ...ben, analytics_uses_hash: true })
  client.q = []
  me = undefined
  const report = vi.spyOn(errorReporter, 'throwError').mockReturnValue()
  const trace = vi.spyOn(errorReporter, 'addBreadcrumb')
  analytics.addEvent('lost')
  expect([client.q, report.mock.calls]).toEqual([[], [['addEvent() failed']]])
  expect(trace.mock.calls.map(([{ message }]) => message)).toEqual([
    'No user for "lost"',
    'Signed in: 8',
    'Stored: 7,9',
  ])
})

it('counts one view for several changes in one go, and none for a new query', async () => {
  await analytics.init({ ...ben, analytics_uses_hash: true })
  client.q = []
  vi.useFakeTimers()
  analytics.handleRouteNavigation(route('feed'), route('chat'))
  analytics.handleRouteNavigation(route('chat'), route('feed'))
  vi.runAllTimers()
  analytics.handleRouteNavigation(route('chat'), route('chat'))
  vi.runAllTimers()
  vi.useRealTimers()
  expect(client.q).toEqual([['track_pageview', 'chat', null, expect.objectContaining({ has_view_classbook: 1 })]])
})
