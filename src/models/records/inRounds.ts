/**
 * Asks for something once at a time. Whoever asks meanwhile may know of something newer: all of them share one more
 * round after it.
 */
export function inRounds<Answer>(round: () => Promise<Answer>): () => Promise<Answer> {
  let running: Promise<Answer> | undefined
  let next: Promise<Answer> | undefined
  const begin = () => (running = round().finally(() => (running = undefined)))
  async function after(former: Promise<unknown>) {
    await Promise.allSettled([former])
    next = undefined
    return begin()
  }
  return () => next ?? (running ? (next = after(running)) : begin())
}
