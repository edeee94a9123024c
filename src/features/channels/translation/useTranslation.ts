import { ref, watch } from 'vue'
import { waitFor } from '@/core/utils/wait'
import { ChannelsApi } from '@/api/ChannelsApi'
import { updateLocally } from '@/models/chat/message'

/** One text with the language in which it is written, or into which it was translated. */
export interface TranslatedText {
  content?: string
  content_rendered?: string
  source_language?: string
  target_language?: string
}

const preferred = 'deepl_preferred_language'

/** Has the platform translate a message, into the language that was chosen last on this device to begin with. */
export function useTranslation(original: { uuid: string; chat_id?: number | null }) {
  const language = ref(localStorage.getItem(preferred) ?? '')
  const translated = ref<TranslatedText>()

  async function translate(code: string) {
    const { data } = await waitFor('translate-message', () =>
      ChannelsApi.getChannelTranslateMessageById(original.uuid, code, Number(original.chat_id)),
    )
    updateLocally({ message: { uuid: original.uuid, source_language: data.source_language } })
    // meanwhile somebody may have chosen another one
    if (code === language.value) translated.value = { ...data, target_language: code.toLowerCase() }
  }

  watch(language, (code) => {
    localStorage.setItem(preferred, code)
    // what was shown before stays; the HTTP client says why
    translate(code).catch(() => {})
  })
  if (language.value) translate(language.value).catch(() => {})

  return { language, translated }
}
