/** The stamp that says when this browser last had the application open. */
export const pingKey = 'keep_alive'
export const readPing = () => localStorage.getItem(pingKey)
export const removePing = () => localStorage.removeItem(pingKey)
export const writePing = () => localStorage.setItem(pingKey, String(Math.floor(Date.now() / 1000)))

let timer: ReturnType<typeof setInterval> | undefined

export function startPinging(check: () => unknown): void {
  stopPinging()
  timer = setInterval(check, 10_000)
}
export const stopPinging = () => clearInterval(timer)
