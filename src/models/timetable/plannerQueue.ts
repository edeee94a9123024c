import { shallowRef } from 'vue'
import type { Id } from '@/api/replies/timetable'
import type { CallOptions } from '@/core/http/http'
import { isRefused } from '@/core/http/requestError'

/** The school and the version of its timetable that the planner has open. */
export const plannerHeaders = shallowRef<{ school: number | null; 'version-uuid': string | null }>({
  school: null,
  'version-uuid': null,
})

let queue: Promise<unknown> = Promise.resolve()
/** Passes when all that was sent so far has its answer. */
export const allAnswered = () => queue

/** Sends changes of the plan in their order, each to the version that was open when it was made. */
export function send<Reply>(
  request: (options: CallOptions) => Promise<Reply>,
  headers = { ...plannerHeaders.value },
): Promise<Reply> {
  const sent = queue.then(() => request({ headers }))
  queue = sent.catch(() => {})
  return sent
}

let untilSent = <Reply>(sent: Promise<Reply>): Promise<Reply> => sent
/** Handed over by the planner's store: the browser asks whoever closes the page while a change is on its way. */
export const connectPlanner = (to: typeof untilSent) => void (untilSent = to)

/** What the planner has not taken, though the screen shows it: the last change of each record. */
const owed = new Map<string, () => Promise<unknown>>()
export const owedAs = (table: string, id: Id) => `${plannerHeaders.value['version-uuid']} ${table} ${id}`
export const isOwed = (key: string) => owed.has(key)
export const owesChanges = () => owed.size > 0
/** The screen is about to show what the planner has, of one record or of all. */
export const forgetOwed = (key?: string) => (key ? void owed.delete(key) : owed.clear())

/** Sends a change of a record. It is owed until the planner has taken it. */
export function sendChange<Reply>(
  key: string,
  request: (options: CallOptions) => Promise<Reply>,
  isShown = true,
): Promise<Reply> {
  const headers = { ...plannerHeaders.value }
  const push = (): Promise<Reply> =>
    untilSent(
      send(async (options) => {
        // whoever waits for the answer shows nothing without it, and tries again by himself
        if (isShown) owed.set(key, push)
        const reply = await request(options)
        owed.delete(key)
        return reply
      }, headers),
    )
  return push()
}

/** Sends once more what the planner has not taken, of one version or of all. What it refuses holds up nothing else. */
export async function sendOwed(version?: string | null): Promise<void> {
  await queue
  const refusals: unknown[] = []
  for (const [key, push] of [...owed]) {
    if (version !== undefined && !key.startsWith(`${version} `)) continue
    try {
      await push()
    } catch (failure) {
      if (!isRefused(failure)) throw failure
      refusals.push(failure)
    }
  }
  if (refusals.length) throw refusals[0]
}
