/** as high as a notice may have to rise */
const reach = 240
/** as wide as it gets, in the middle of the window */
const width = 480
const step = 16

const isFixed = (element: Element | null): boolean =>
  element !== null && (/fixed|sticky/.test(getComputedStyle(element).position) || isFixed(element.parentElement))

/** How much of the window's lower end is taken by buttons that stay there, in pixels. */
export function footHeight(): number {
  // a browser without a window has no such ends
  if (!('elementsFromPoint' in document)) return 0
  const half = Math.min(innerWidth, width) / 2
  const columns = [-0.8, -0.4, 0, 0.4, 0.8].map((part) => innerWidth / 2 + part * half)
  const rows = Array.from({ length: reach / step }, (_, index) => innerHeight - step / 2 - index * step)
  const buttons = rows
    .flatMap((y) => columns.map((x) => document.elementsFromPoint(x, y).find((one) => !one.closest('.toasts'))))
    .map((hit) => hit?.closest('button, a'))
  const fixed = buttons.filter((button) => button && isFixed(button))
  // what comes for some seconds only must not be missed between the columns
  const tops = [...fixed, ...document.querySelectorAll('[data-foot]')].map((part) => part!.getBoundingClientRect().top)
  return Math.max(0, innerHeight - Math.min(innerHeight, ...tops))
}
