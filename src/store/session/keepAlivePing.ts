/** The stamp that says when this browser last had the application open. */
export const readPing = () => localStorage.getItem('keep_alive')
export const writePing = () => localStorage.setItem('keep_alive', String(Math.floor(Date.now() / 1000)))

let timer: ReturnType<typeof setInterval> | undefined

export function startPinging(check: () => unknown): void {
  stopPinging()
  timer = setInterval(check, 10_000)
}
export const stopPinging = () => clearInterval(timer)
