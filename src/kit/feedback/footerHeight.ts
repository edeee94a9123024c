const heights = new Map<HTMLElement, number>()

function tell() {
  const { style } = document.documentElement
  const height = Math.max(0, ...heights.values())
  if (height) style.setProperty('--kv-footer-h', `${height}px`)
  else style.removeProperty('--kv-footer-h')
}

/** Notices leave this much room at the lower edge of a phone, until what is returned is called. */
export function tellHeight(footer: HTMLElement): () => void {
  const observer = new ResizeObserver(() => {
    heights.set(footer, footer.offsetHeight)
    tell()
  })
  observer.observe(footer)
  return () => {
    observer.disconnect()
    heights.delete(footer)
    tell()
  }
}
