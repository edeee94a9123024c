import { notice } from '@/core/notices/notices'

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

/** One notice for each kind. */
export function showMessages(meta: Messages | null | undefined, wishes: Wishes): void {
  if (wishes.showMessages === false) return
  for (const [kind, type] of kinds) {
    if (kind === 'success' && wishes.hideSuccessMessages) continue
    const texts: unknown = meta?.[kind]
    const text = Array.isArray(texts) && texts.join('\n')
    if (!text) continue
    notice({ type, text })
    vibrate()
  }
}

let lately = false

/** Says at most once in two seconds that something could not be saved. */
export function showLostConnection(wishes: Wishes): void {
  if (wishes.showMessages === false || lately) return
  notice({ type: 'error', text: 'Die Daten konnte nicht aktualisiert werden. Bitte erneut probieren.' })
  lately = true
  setTimeout(() => (lately = false), 2000)
}
