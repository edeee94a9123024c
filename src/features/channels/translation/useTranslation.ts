import { ref, watch } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import { attempt } from '@/core/http/attempt'
import { stored } from '@/core/utils/stored'
import { waitFor } from '@/core/utils/wait'
import { updateLocally } from '@/models/chat/message'

/** One text with the language in which it is written, or into which it was translated. */
export interface TranslatedText {
  content?: string
  content_rendered?: string
  source_language?: string
  target_language?: string
}

/** Has the platform translate a message, into the language that was chosen last on this device to begin with. */
export function useTranslation(original: { uuid: string; chat_id?: number | null }) {
  const language = stored('deepl_preferred_language', '')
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
    // after a refusal, what was shown before stays
    void attempt(() => translate(code))
  })
  if (language.value) void attempt(() => translate(language.value))

  return { language, translated }
}
