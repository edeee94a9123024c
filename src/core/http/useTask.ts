import { ref } from 'vue'
import { answerTo } from './attempt'

/** Something that a user asks for. It runs once at a time, and answers with nothing when the server refuses. */
export function useTask<Given extends unknown[], Answer>(work: (...given: Given) => Promise<Answer>) {
  const isRunning = ref(false)
  async function run(...given: Given): Promise<Answer | undefined> {
    if (isRunning.value) return undefined
    isRunning.value = true
    try {
      return await answerTo(() => work(...given))
    } finally {
      isRunning.value = false
    }
  }
  return { run, isRunning }
}
