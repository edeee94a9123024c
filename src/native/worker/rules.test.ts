/*
 * Tries sample addresses against the rules in order through workbox's own RegExpRoute, so both the
 * patterns and their sequence are checked. Undefined means that no rule fits.
 */
import { expect, it } from 'vitest'
import { RegExpRoute } from 'workbox-routing'
import { rules } from './rules'

const api = 'https://api.kivo.example/v1'

function cacheFor(address: string): string | undefined {
  const url = new URL(address, location.origin)
  const sameOrigin = url.origin === location.origin
  const given = { url, sameOrigin, request: new Request(url), event: new Event('fetch') as never }
  return rules.find(([pattern]) => new RegExpRoute(pattern, () => Promise.reject(new Error())).match(given))?.[1]
}

// "timetables/teachers" lacks the slash right after "timetable", so it falls through to the
// broader rule.
it.each([
  ['/brandings/yax/logo/yax-logo.svg', 'static_chunks'],
  ['https://other.example/logo.svg', undefined],
  ['/v1/users/7/channels/chat/paginated/search?q=logo', undefined],
  ['/v1/attachements/0a-1b/download?name=logo', 'filedownload'],
  [`${api}/attachements/0a-1b/download?size=small`, 'filedownload'],
  [`${api}/users/self`, 'self'],
  [`${api}/users/self/timetable/lessons`, 'self'],
  [`${api}/timetable/teachers/4`, 'timetable_base_data'],
  [`${api}/timetables/teachers`, 'timetable'],
  [`${api}/channels/calendars/events/dateRange?from=1`, 'calendar'],
  [`${api}/schools/0a-1b/links`, 'schools_link'],
  [`${api}/channels/chats/12/messages`, undefined],
])('keeps %s in %s', (address, cache) => expect(cacheFor(address)).toBe(cache))
