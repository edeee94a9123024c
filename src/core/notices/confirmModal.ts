import { shallowReactive } from 'vue'

interface Question {
  title?: string
  text: string
  okTitle: string
  cancelTitle: string
}

/** What waits for an answer. `app/` shows one after the other. */
export const questions = shallowReactive<(Question & { id: number; answer: (isConfirmed: boolean) => void })[]>([])

let count = 0

/** Asks the user. Whoever closes the question in any way but by its button says no. */
export const confirmModal = (question: Question): Promise<boolean> =>
  new Promise((resolve) => {
    const asked = {
      ...question,
      id: count++,
      answer(isConfirmed: boolean) {
        questions.splice(questions.indexOf(asked), 1)
        resolve(isConfirmed)
      },
    }
    questions.push(asked)
  })
