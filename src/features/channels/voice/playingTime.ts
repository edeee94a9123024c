/** Milliseconds as "mm:ss" */
export function playingTime(milliseconds: number): string {
  // Parts of a second are dropped: 65,999 gives 65, so "01:05".
  const seconds = Math.floor(milliseconds / 1000)
  return [Math.floor(seconds / 60) % 60, seconds % 60].map((part) => String(part).padStart(2, '0')).join(':')
}
