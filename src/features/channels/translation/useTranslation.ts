import { computed, ref, watch } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import { attempt } from '@/core/http/attempt'
import { stored } from '@/core/utils/stored'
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
    const { data } = await ChannelsApi.getChannelTranslateMessageById(original.uuid, code, Number(original.chat_id))
    updateLocally({ message: { uuid: original.uuid, source_language: data.source_language } })
    // meanwhile somebody may have chosen another one
    if (code === language.value) translated.value = { ...data, target_language: code.toLowerCase() }
  }

  /** how many languages were asked for and are not there yet */
  const asked = ref(0)
  async function ask(code: string) {
    asked.value++
    // after a refusal, what was shown before stays
    await attempt(() => translate(code))
    asked.value--
  }
  watch(language, ask)
  if (language.value) void ask(language.value)

  return { language, translated, isTranslating: computed(() => asked.value > 0) }
}
