import { shallowReactive } from 'vue'
import { attempt, orReload } from '@/core/http/attempt'

/**
 * What somebody decides about single accounts of a list. Each of them gets one answer at a time, and nobody waits for the
 * others. What has worked is shown by `done`.
 */
export function useAnswers<Answer extends string>(done: () => Promise<unknown>) {
  /** by the id of the account */
  const underWay = shallowReactive(new Map<number, Answer>())

  async function send({ id }: { id: number }, answer: Answer, request: () => Promise<unknown>): Promise<void> {
    if (underWay.has(id)) return
    underWay.set(id, answer)
    try {
      if (await attempt(() => orReload(request, done))) await done()
    } finally {
      underWay.delete(id)
    }
  }
  return { underWay, send }
}
