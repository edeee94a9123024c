/*
 * Runs the same expectations under three device time zones: the results must follow the platform's
 * zone and never the device's.
 */
import { expect, it, vi } from 'vitest'
import { asWritten, momentOf, withZone } from './platformTime'

it.each(['Europe/Berlin', 'Europe/Kyiv', 'America/New_York'])(
  'writes and reads moments as the platform does, on a device in %s',
  (zone) => {
    vi.stubEnv('TZ', zone)
    expect(asWritten(new Date('2025-01-13T23:05:07Z'))).toBe('2025-01-14 00:05:07')
    expect(asWritten(new Date('2025-07-14T06:00:00Z'))).toBe('2025-07-14 08:00:00')
    expect(withZone('2025-01-14 00:00:00')).toBe('2025-01-14T00:00:00+01:00')
    // the night in which summer time begins
    expect(withZone('2025-03-30 00:00:00')).toBe('2025-03-30T00:00:00+01:00')
    // Read as UTC, 04:00 lies in summer time, two hours ahead. Taking these off gives 02:00 UTC,
    // still after the change at 01:00 UTC, so +02:00 stands.
    expect(withZone('2025-03-30 04:00:00')).toBe('2025-03-30T04:00:00+02:00')
    // 08:00 without a zone means +02:00 in July, and 07:00+01:00 names its own; both are 06:00
    // UTC.
    for (const stored of ['2025-07-14 08:00:00', '2025-07-14 08:00:00.745', '2025-07-14T07:00:00+01:00'])
      expect(momentOf(stored).toISOString()).toBe('2025-07-14T06:00:00.000Z')
    expect(momentOf(null).isValid()).toBe(false)
  },
)
