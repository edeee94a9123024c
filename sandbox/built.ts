// What the application can show by now: the sandbox offers nothing that leads nowhere. Each new screen changes this.

/** The tabs of the navigation, such as "feed", "timetable", "channels", "cloud" and "more". */
export const TABS = ['feed', 'timetable', 'channels', 'cloud', 'more']

/** Rights whose screens are still to come, of people and of their class books. */
const LATER = ['view-sick-notes', 'manage-sick-notes']

/** Of all that somebody may do, what the application has a screen for. */
export const offered = (can: Record<string, 0 | 1>) =>
  Object.fromEntries(Object.entries(can).filter(([right]) => !LATER.includes(right)))
