import { loadDateNames } from '@/core/utils/dates'
import { resolveLocale } from './locales'
import { speak } from './texts'

let earlier: Promise<unknown> = Promise.resolve()

/** Changes the language of texts, dates and forms: to this one, or to the browser's. One change waits for the other. */
export function switchLocale(code?: string | null): Promise<void> {
  const { origin } = resolveLocale(code ? [code] : navigator.languages)
  const change = earlier.then(async () => {
    await loadDateNames(origin)
    await speak(origin)
  })
  earlier = change.catch(() => {}) // whoever asked for it hears of the failure
  return change
}
