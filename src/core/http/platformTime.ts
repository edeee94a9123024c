/** in milliseconds: how far the platform's clock is ahead of this device's */
let ahead = 0

/** Takes what an answer says in its `date` header, which servers on another host may keep to themselves. */
export function setPlatformTime(date = ''): void {
  const time = Date.parse(date)
  if (time) ahead = time - Date.now()
}

/** The present time in milliseconds, as in the dates that the platform gives to what it stores. */
export const platformTime = () => Date.now() + ahead
