/*
 * Checks when the watch over a closed browser ends a sign-in, when it leaves it alone, and how it
 * is stopped. The cases place a stamp in localStorage relative to `now()`, in seconds, and start
 * the watch, whose first look comes at once. The timer lives in a module and outlasts a store, so
 * cases that start it stop it again.
 */
import { expect, it, vi } from 'vitest'
import { complaints } from '@/core/notices/notices'
import { me } from '@/models/people/me'
import { users } from '@/models/people/users'
import { keepDraft, readDrafts } from '../drafts'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import { useKeepAliveStore } from './keepAlive'
import { stopPinging } from './keepAlivePing'
import { useSchoolBrandingStore } from './schoolBranding'

const page = () => null
const now = () => Math.floor(Date.now() / 1000)

// A stamp may be 60 + 5 = 65 seconds old, or 5 seconds ahead. So -63 passes and -67 ends the
// sign-in, while 4 passes and 7 does not. The values keep some distance from the limits because
// `now()` rounds down and the test itself takes time.
it.each([
  { edition: 'VIRMO', ping: -63, ends: false },
  { edition: 'VIRMO', ping: -67, ends: true },
  { edition: 'VIRMO', ping: 4, ends: false },
  { edition: 'VIRMO', ping: 7, ends: true },
  { edition: 'VIRMO', ping: undefined, ends: true },
  { edition: 'VIRMO', ping: undefined, optedOut: true, ends: false },
  { edition: 'FENRA', ping: -67, ends: false },
])('ends the sign-in of a closed browser: $edition, $ping s, $optedOut', async ({ edition, ping, optedOut, ends }) => {
  const { sent } = await open(page, { as: 'anna' })
  useSchoolBrandingStore().setBranding({ app_branding: edition })
  users.update(me.value!.id, { properties: { is_ping_opted_out: Boolean(optedOut) } })
  keepDraft(7, 12, 'Bis mor')
  if (ping !== undefined) localStorage.setItem('keep_alive', String(now() + ping))

  useKeepAliveStore().initInterval()
  if (ends) await expect.poll(() => loaded).toEqual(['/goethe/login'])
  else expect(sent('POST', '/logout')).toEqual([])
  // A look that passes writes a fresh stamp, which replaces the old -63 or the 4 ahead. One second
  // is allowed for the time that has run since.
  if (!ends && edition === 'VIRMO' && !optedOut)
    expect(Number(localStorage.getItem('keep_alive'))).toBeGreaterThanOrEqual(now() - 1)
  // The draft outlives the sign-out too, because the watch signs out as the platform and not as
  // the user.
  expect(readDrafts(7)).toEqual({ 12: 'Bis mor' })
  stopPinging()
})

it('goes on to watch while somebody adds an account of a school with another edition', async () => {
  await open(page, { as: 'anna' })
  const branding = useSchoolBrandingStore()
  branding.setBranding({ app_branding: 'VIRMO' })
  const keepAlive = useKeepAliveStore()
  keepAlive.setKeepAlivePing()
  // Only the interval is faked, and before the watch starts, so that its timer is caught.
  // `Date.now()` stays real, and the stamp below keeps its age.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  keepAlive.initInterval()
  branding.setBranding({ app_branding: 'FENRA' })
  // At 60 seconds the stamp is still within the 65, so the next look renews it. That look writes
  // whatever the edition is, whereas `setKeepAlivePing` would write nothing for FENRA.
  localStorage.setItem('keep_alive', String(now() - 60))
  vi.advanceTimersByTime(10_000)
  expect(Number(localStorage.getItem('keep_alive'))).toBeGreaterThanOrEqual(now() - 1)
  stopPinging()
  vi.useRealTimers()
})

it('says nothing of a sign-out without a line that nobody asked for', async () => {
  const { sent, platform } = await open(page, { as: 'anna' })
  useSchoolBrandingStore().setBranding({ app_branding: 'VIRMO' })
  platform.rules.push({ path: '/logout', status: 0, arrives: true })
  const told = complaints.length
  useKeepAliveStore().initInterval()
  await expect.poll(() => sent('POST', '/logout')).toHaveLength(1)
  // A complaint would come only after the request has failed, so the test waits a little before it
  // looks for one.
  await new Promise((passed) => setTimeout(passed, 100))
  expect(complaints.slice(told)).toEqual([])
  expect(loaded).toEqual([])
  stopPinging()
})

it('stops to watch when the user wants that, also in his other windows, and begins anew with a fresh stamp', async () => {
  await open(page, { as: 'anna' })
  useSchoolBrandingStore().setBranding({ app_branding: 'VIRMO' })
  const keepAlive = useKeepAliveStore()
  keepAlive.follow(false)
  expect(Number(localStorage.getItem('keep_alive'))).toBeGreaterThanOrEqual(now() - 1)

  keepAlive.follow(true)
  expect(localStorage.getItem('keep_alive')).toBeNull()

  const stop = vi.spyOn(globalThis, 'clearInterval')
  const gone = { key: 'keep_alive', newValue: null }
  // Without a token the missing stamp belongs to a sign-out, and the timer is left alone. With a
  // token it means that the user has opted out elsewhere. The events are sent by hand because a
  // browser does not tell a window of its own changes to localStorage.
  localStorage.removeItem('auth_token')
  dispatchEvent(new StorageEvent('storage', gone))
  expect(stop).not.toHaveBeenCalled()
  localStorage.setItem('auth_token', 'still here')
  dispatchEvent(new StorageEvent('storage', gone))
  expect(stop).toHaveBeenCalled()
  stop.mockRestore()
})
