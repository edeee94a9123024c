/*
 * Pins down the clock of a conference card and the addresses for the meeting app. Both are plain
 * functions, so fixed times and links go in and nothing is mounted.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { conferenceTimes } from './conferenceTimes'
import { deepLinkTo } from './deepLink'

const conference = {
  uuid: 'a1',
  name: 'Elternabend',
  expires_at: '2026-03-12 11:30:00',
  ended_at: null,
  participants_count: 0,
  moderator_id: 7,
  can: {},
}
/**
 * The platform's times name no zone, while the moment asked about is fixed at +01:00, Berlin's
 * offset on that day.
 */
const at = (time: string, ended_at: string | null = null) =>
  conferenceTimes({ ...conference, ended_at }, '2026-03-12 10:00:00')(new Date(`2026-03-12T${time}+01:00`).getTime())

afterEach(() => vi.unstubAllEnvs())

// At 10:01:05, 65 seconds have passed of 90 minutes: 90 - 1 - 1 gives 88, and 59 - 5 gives 54. The
// device's zone must not change that.
it.each([
  ['10:00:00', 0, '89:59', 'Europe/Berlin'],
  ['10:01:05', 1, '88:54', 'Europe/Istanbul'],
  ['11:29:59', 89, '00:00', 'Europe/London'],
])('counts down the time to join: at %s', (time, timeStarted, joinPossible, zone) => {
  vi.stubEnv('TZ', zone)
  expect(at(time)).toEqual({ timeStarted, joinPossible, isFinished: false })
})

it('is over when its time is, or as soon as somebody ended it', () => {
  expect(at('11:30:01').isFinished).toBe(true)
  expect(at('10:05:00', '2026-03-12 10:04:00').isFinished).toBe(true)
})

// The scheme is matched in capitals too, and the colon inside the token stays.
it.each([
  [false, 'example.kivo.meet://meet.example/room?jwt=a:b'],
  [true, 'intent://meet.example/room?jwt=a:b#Intent;scheme=example.kivo.meet;package=example.kivo.meet;end'],
])('makes an address for the meeting app, in Android browsers=%s', (usesAndroidBrowser, address) => {
  expect(deepLinkTo('HTTPS://meet.example/room?jwt=a:b', usesAndroidBrowser)).toBe(address)
})
