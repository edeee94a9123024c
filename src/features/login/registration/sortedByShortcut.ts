/** Compared character by character, as they are read in timetables. */
export const sortedByShortcut = <Item extends { shortcut: string }>(items: readonly Item[]): Item[] =>
  [...items].sort((a, b) => (a.shortcut < b.shortcut ? -1 : a.shortcut > b.shortcut ? 1 : 0))
