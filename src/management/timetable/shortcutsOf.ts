/** Teachers, classes or rooms in a few letters. */
export const shortcutsOf = (rows: readonly { shortcut: string | null }[], between = ', ') =>
  rows.map(({ shortcut }) => shortcut).join(between)
