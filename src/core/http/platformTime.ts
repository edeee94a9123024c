import { settings } from '@/core/settings/settings'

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
 * own, while the device may show the time of another country. So what it stored is compared with this text.
 */
export const asWritten = (moment: Date) => moment.toLocaleString('sv', { timeZone: settings.timeZone })
