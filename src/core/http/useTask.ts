import { ref } from 'vue'
import { complaints, withdraw } from '@/core/notices/notices'
import { repeats } from '@/core/notices/tellOnce'
import { answerTo } from './attempt'

/** Something that a user asks for. It runs once at a time, and answers with nothing when the server refuses. */
export function useTask<Given extends unknown[], Answer>(work: (...given: Given) => Promise<Answer>) {
  const isRunning = ref(false)
  /** what the last try was refused for; it goes as soon as one works, or is refused for something else */
  const refusals: number[] = []
  async function run(...given: Given): Promise<Answer | undefined> {
    if (isRunning.value) return undefined
    isRunning.value = true
    const before = complaints.length
    const repeated = repeats
    try {
      const outcome = await answerTo(async () => ({ answer: await work(...given) }))
      const told = complaints.slice(before)
      // work that tells its failures by itself comes to an end all the same
      const isStillTrue = repeats > repeated
      if (!isStillTrue && (outcome || told.length)) withdraw(refusals.splice(0, Infinity, ...told))
      return outcome?.answer
    } finally {
      isRunning.value = false
    }
  }
  return { run, isRunning }
}
