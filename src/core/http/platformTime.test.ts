import { expect, it, vi } from 'vitest'
import { asWritten } from './platformTime'

it.each(['Europe/Berlin', 'Europe/Kyiv', 'America/New_York'])(
  'writes a moment as the platform does, on a device in %s',
  (zone) => {
    vi.stubEnv('TZ', zone)
    expect(asWritten(new Date('2025-01-13T23:05:07Z'))).toBe('2025-01-14 00:05:07')
    expect(asWritten(new Date('2025-07-14T06:00:00Z'))).toBe('2025-07-14 08:00:00')
  },
)
