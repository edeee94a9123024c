import type { ConfigType } from 'dayjs'
import { settings } from '@/core/settings/settings'
import { d, dayjs } from '@/core/utils/dates'

/** in milliseconds: how far the platform's clock is ahead of this device's */
let ahead = 0

/** Takes what an answer says in its `date` header, which servers on another host may keep to themselves. */
export function setPlatformTime(date = ''): void {
  const time = Date.parse(date)
  if (time) ahead = time - Date.now()
}

/** By the platform's clock. What it has stored since is new, also if the time of its latest answer was a little off. */
export const fiveMinutesAgo = () => new Date(Date.now() + ahead - 5 * 60 * 1000)

/**
 * A moment as the platform writes it into most of what it stores, "2024-11-14 15:00:17". It names no time zone and means its
 * own, while the device may show the time of another country.
 */
export const asWritten = (moment: Date) => moment.toLocaleString('sv', { timeZone: settings.timeZone })

/** Adds the platform's time zone to what names none: "2024-11-14T15:00:17+01:00". */
export function withZone(written: string): string {
  const asUtc = (time: string) => Date.parse(`${time.replace(' ', 'T')}Z`)
  const distanceAt = (moment: number) => asUtc(asWritten(new Date(moment))) - moment
  const wanted = asUtc(written)
  const minutes = distanceAt(wanted - distanceAt(wanted)) / 60_000
  const parts = [Math.floor(Math.abs(minutes) / 60), Math.abs(minutes) % 60]
  const distance = parts.map((part) => String(part).padStart(2, '0')).join(':')
  return `${written.replace(' ', 'T')}${minutes < 0 ? '-' : '+'}${distance}`
}

const hasZone = /(Z|[+-]\d\d:?\d\d)$/

/** When a stored time was or will be, whatever time the device shows: what ends then ends for everybody at once. */
export const momentOf = (stored: ConfigType) =>
  dayjs(typeof stored === 'string' && !hasZone.test(stored) ? withZone(d.timestamp(stored)) : (stored ?? null))
