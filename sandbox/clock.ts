let ahead = 0
let latest = 0

/** The one clock of the sandbox. It runs like the machine's until somebody moves it. */
export const clock = {
  time: () => Date.now() + ahead,
  today: () => new Date(clock.time()),
  /** No moment comes twice, so what happens in order stays in order. */
  tick: () => (latest = Math.max(clock.time(), latest + 1)),
  /** Goes on from another time, or from the present one. */
  move(to = new Date()) {
    ahead = to.getTime() - Date.now()
    latest = 0
  },
}
