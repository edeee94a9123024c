import { computed, ref, shallowRef, watch } from 'vue'
import { attempt } from '@/core/http/attempt'
import { waitFor } from '@/core/utils/wait'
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

  const translate = () =>
    attempt(async () => {
      const wanted = language.value
      const { data } = await waitFor('translate', () => request(wanted))
      // meanwhile the reader may have chosen another one
      if (wanted !== language.value) return
      translated.value = data
      showOriginal.value = false
      analytics.addEvent('news-translated', { language: wanted })
    })

  watch(language, (code) => {
    if (!code) return void (translated.value = original())
    void translate()
    // without it the next translation asks again
    void updateProps({ [preferred]: code }).catch(() => {})
  })
  const usual = me.value?.properties?.[preferred]
  language.value = typeof usual === 'string' ? usual : ''

  const shown = computed(() => (showOriginal.value ? original() : (translated.value ?? original())))
  const direction = computed(() =>
    !showOriginal.value && rightToLeft.includes(language.value.toLowerCase()) ? 'rtl' : 'ltr',
  )
  return { language, showOriginal, translated, shown, direction, translate }
}
