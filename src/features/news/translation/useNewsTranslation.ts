import { computed, ref, shallowRef, watch } from 'vue'
import { answerTo, ifPossible } from '@/core/http/attempt'
import { updateProps } from '@/models/people/account'
import { me } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'

const preferred = 'news.default.language'
const rightToLeft = ['ar', 'fa', 'he', 'ku', 'ps', 'ur']

/** Translates something, at first into the language that the reader chose last. */
export function useNewsTranslation<Item>(original: () => Item, request: (language: string) => Promise<{ data: Item }>) {
  const language = ref('')
  const showOriginal = ref(true)
  const translated = shallowRef<Item>()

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
    if (reply) translated.value = reply.data
    return Boolean(reply)
  }

  async function showTranslation(code: string) {
    if (!(await translate())) return
    showOriginal.value = false
    analytics.addEvent('news-translated', { language: code })
  }

  watch(language, (code) => {
    if (!code) {
      latest++
      isTranslating.value = false
      translated.value = original()
      return
    }
    void showTranslation(code)
    // without it the next translation asks again
    void ifPossible(() => updateProps({ [preferred]: code }))
  })
  const usual = me.value?.properties?.[preferred]
  language.value = typeof usual === 'string' ? usual : ''

  const shown = computed(() => (showOriginal.value || !language.value ? original() : (translated.value ?? original())))
  const direction = computed(() =>
    !showOriginal.value && rightToLeft.includes(language.value.toLowerCase()) ? 'rtl' : 'ltr',
  )
  return { language, isTranslating, showOriginal, translated, shown, direction, translate }
}
