import { computed, ref, shallowRef } from 'vue'
import { answerTo, ifPossible } from '@/core/http/attempt'
import { updateProps } from '@/models/people/account'
import { me } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'

const preferred = 'news.default.language'
const rightToLeft = ['ar', 'fa', 'he', 'ku', 'ps', 'ur']

/** Translates something, at first into the language that the reader chose last. */
export function useNewsTranslation<Item>(original: () => Item, request: (language: string) => Promise<{ data: Item }>) {
  /** that the reader has picked */
  const language = ref('')
  const showOriginal = ref(true)
  const translated = shallowRef<Item>()
  /** in which the translation is; none when the reader wants none */
  const translatedTo = ref('')

  const isTranslating = ref(false)
  let latest = 0

  /** Answers whether the translation is there. The reader stays at the side that he looks at. */
  async function translate(): Promise<boolean> {
    const wanted = language.value
    const mine = ++latest
    isTranslating.value = true
    const reply = await answerTo(() => request(wanted))
    // meanwhile the reader may have chosen another one
    if (mine !== latest) return false
    isTranslating.value = false
    if (!reply) {
      // the former translation stays, under its own name, and the reader can pick the missing one again
      language.value = translatedTo.value
      return false
    }
    translated.value = reply.data
    translatedTo.value = wanted
    return true
  }

  async function showTranslation(code: string) {
    if (!(await translate())) return
    showOriginal.value = false
    analytics.addEvent('news-translated', { language: code })
  }

  function pick(code: string) {
    language.value = code
    if (!code) {
      latest++
      isTranslating.value = false
      translated.value = original()
      translatedTo.value = ''
      return
    }
    void showTranslation(code)
    // without it the next translation asks again
    void ifPossible(() => updateProps({ [preferred]: code }))
  }
  const usual = me.value?.properties?.[preferred]
  if (usual && typeof usual === 'string') pick(usual)

  const shown = computed(() =>
    showOriginal.value || !translatedTo.value ? original() : (translated.value ?? original()),
  )
  const shownLanguage = computed(() => (showOriginal.value ? '' : translatedTo.value))
  const direction = computed(() => (rightToLeft.includes(shownLanguage.value.toLowerCase()) ? 'rtl' : 'ltr'))
  return { language, pick, isTranslating, showOriginal, translated, shown, shownLanguage, direction, translate }
}
