/** Does what nobody waits for once the screen stands there. The returned function takes it back. */
export function afterPaint(work: () => void): () => void {
  // a page in the background paints nothing, so this counts no frames
  const timer = setTimeout(work, 50)
  return () => clearTimeout(timer)
}
