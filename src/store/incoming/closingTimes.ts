import { watch } from 'vue'
import { channels, reloadChannel } from '@/models/chat/channels'

/** Our clock and the platform's differ a little, and it counts in seconds. */
const tolerance = 1500
const firstRetry = 15_000
/** Browsers cannot wait longer. */
const longest = 2 ** 31 - 1

const closingTimes = () =>
  channels
    .all()
    .filter(({ is_twoway, twoway_expires_at }) => is_twoway && twoway_expires_at.isValid())
    .map(({ id, twoway_expires_at }) => ({ id, time: twoway_expires_at.valueOf() + tolerance }))

/** A chat that is open for a time closes by itself. Nobody tells of it, so it is loaded anew then. */
export function followClosingTimes(): () => void {
  let timer: ReturnType<typeof setTimeout>
  let retry = firstRetry

  function wait(pause: number) {
    clearTimeout(timer)
    const now = Date.now()
    const next = Math.min(...closingTimes().map(({ time }) => (time > now ? time - now : pause)))
    if (next < Infinity) timer = setTimeout(load, Math.min(next, longest))
  }
  async function load() {
    const over = closingTimes().filter(({ time }) => time <= Date.now())
    await Promise.allSettled(over.map(({ id }) => reloadChannel(id)))
    wait(retry)
    retry *= 4
  }

  const stop = watch(
    () => JSON.stringify(closingTimes()),
    () => {
      retry = firstRetry
      wait(0)
    },
    { immediate: true },
  )
  return () => {
    stop()
    clearTimeout(timer)
  }
}
