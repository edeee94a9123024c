import { shallowReactive } from 'vue'

interface Question {
  title?: string
  text?: string
  /** stands out below the text */
  warning?: string
  okTitle: string
  cancelTitle: string
  /** of the button that says yes */
  okVariant?: 'primary' | 'danger'
  /** The focus is on that button, so Enter says yes. */
  okFocused?: boolean
}

interface Asked extends Question {
  id: number
  answer: (isConfirmed: boolean) => void
  /** Without an answer it was a no. */
  close: () => void
}

/** What waits for an answer. `app/` shows one after the other. */
export const questions = shallowReactive<Asked[]>([])

let count = 0

/** Asks the user. Whoever closes the question in any way but by its button says no. */
export const confirmModal = (question: Question): Promise<boolean> =>
  new Promise((answer) => {
    const asked: Asked = {
      ...question,
      id: count++,
      answer,
      close() {
        questions.splice(questions.indexOf(asked), 1)
        answer(false)
      },
    }
    questions.push(asked)
  })
