const mark = '* '
let timer: ReturnType<typeof setInterval> | undefined

/** Behind another window too. */
export const pageIsHidden = () => document.hidden || !document.hasFocus()

/** Lets the title blink until somebody looks at the page. */
export function togglePageTitle(): void {
  timer ??= setInterval(() => {
    if (!pageIsHidden()) clearPageTitleInterval()
    else if (document.title.startsWith(mark)) resetPageTitle()
    else document.title = mark + document.title
  }, 1000)
}

export function clearPageTitleInterval(): void {
  if (timer === undefined) return
  clearInterval(timer)
  timer = undefined
  resetPageTitle()
}

export function resetPageTitle(): void {
  if (document.title.startsWith(mark)) document.title = document.title.slice(mark.length)
}
