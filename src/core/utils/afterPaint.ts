/** Does what nobody waits for once the screen stands there. The returned function takes it back. */
export function afterPaint(work: () => void): () => void {
  const begin = () => {
    stop()
    work()
  }
  // a page in the background paints nothing
  let timer = setTimeout(begin, 1000)
  const frame = requestAnimationFrame(() => {
    clearTimeout(timer)
    timer = setTimeout(begin, 50)
  })
  const stop = () => {
    cancelAnimationFrame(frame)
    clearTimeout(timer)
  }
  return stop
}
