export type Strategy = 'cache first' | 'network first' | 'stale while revalidate'

/**
 * Which answers are kept for days without a network, and how many. The first rule that fits an address holds. Of
 * another server it must fit from the first sign on, hence the beginnings. What the first rule keeps outlives a sign-out,
 * so it takes only files of ours, never an answer of the platform.
 */
export const rules: [address: RegExp, cache: string, entries: number, strategy: Strategy][] = [
  [/:\/\/[^/]+\/(?!v1\/)[^?]*(logo|fonts|favicons)/, 'static_chunks', 40, 'stale while revalidate'],
  [/[a-z\d/.:-]*attachements\/[a-z\d-]+\/download[a-z\d?=&-]*$/, 'filedownload', 10, 'cache first'],
  [/[a-zA-Z\d/.:-]*users\/self/, 'self', 1, 'network first'],
  [/[a-zA-Z\d/.:-]*timetable\/(subjects|teachers|grades|bookables|times)/, 'timetable_base_data', 5, 'network first'],
  [/[a-zA-Z\d/.:-]*timetable/, 'timetable', 10, 'network first'],
  [/[a-zA-Z\d/.:-]*calendars\/events\/dateRange/, 'calendar', 10, 'network first'],
  [/[a-zA-Z\d/.:-]*schools[a-z\d/-]*links/, 'schools_link', 2, 'network first'],
]
