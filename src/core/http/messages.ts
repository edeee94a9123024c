import { notice } from '@/core/notices/notices'
import { tellOnce } from '@/core/notices/tellOnce'

/** What the server tells the user, in his language. */
export interface Messages {
  errors?: string[]
  warnings?: string[]
  success?: string[]
}

interface Wishes {
  /** shows what the server says, and a lost connection; on unless turned off */
  showMessages?: boolean
  hideSuccessMessages?: boolean
}

const kinds = [
  ['errors', 'error'],
  ['warnings', 'warn'],
  ['success', 'success'],
] as const

let vibrate = () => {}
/** Handed over when the application starts: the device is on another floor. */
export const connectVibration = (to: () => void) => void (vibrate = to)

const told = new WeakSet<object>()
/** Notes that the user knows of a failure, so that nobody tells him again. */
export const noteTold = (failure: object) => void told.add(failure)
export const isTold = (failure: object) => told.has(failure)

/** One notice for each kind. Answers whether one says that something went wrong. */
export function showMessages(meta: Messages | null | undefined, wishes: Wishes): boolean {
  let hasComplained = false
  if (wishes.showMessages === false) return hasComplained
  for (const [kind, type] of kinds) {
    if (kind === 'success' && wishes.hideSuccessMessages) continue
    const texts: unknown = meta?.[kind]
    // a list of people brings all that is wrong with it as a list of its own
    const text = Array.isArray(texts) && texts.flat().join('\n')
    if (!text) continue
    // several requests of one screen may be refused for one reason
    if (type === 'error') tellOnce(text)
    else notice({ type, text })
    vibrate()
    hasComplained ||= kind !== 'success'
  }
  return hasComplained
}
