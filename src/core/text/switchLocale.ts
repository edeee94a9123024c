import { resolveLocale } from './locales'
import { speak } from './texts'

let earlier: Promise<unknown> = Promise.resolve()

/** Changes the language of texts, dates and forms: to this one, or to the browser's. One change waits for the other. */
export function switchLocale(code?: string | null): Promise<void> {
  const change = earlier.then(() => speak(resolveLocale(code ? [code] : navigator.languages).origin))
  earlier = change.catch(() => {}) // whoever asked for it hears of the failure
  return change
}
