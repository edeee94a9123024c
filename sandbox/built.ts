// What the application can show by now: the sandbox offers nothing that leads nowhere. Each new screen changes this.

/** The tabs of the navigation, such as "feed", "timetable", "channels", "cloud" and "more". */
export const TABS = ['feed', 'timetable', 'channels', 'cloud', 'more']
