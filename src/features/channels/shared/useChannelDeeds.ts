import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { useTask } from '@/core/http/useTask'
import { confirmModal } from '@/core/notices/confirmModal'
import { stillHere } from '@/core/routing/navigation'
import { t, textsOf } from '@/core/text/texts'
import { archiveChannel, clearMessages, leaveChannel, setDisabled, unarchiveChannel } from '@/models/chat/channelDeeds'
import type { Channel } from '@/models/chat/channels'

export type Deed = 'archiveChannel' | 'toggleDisabledGroup' | 'clearHistory' | 'leaveChannel'

/** What changes a channel as a whole, for the user or for everybody. All of it asks first. */
export function useChannelDeeds(channel: () => Channel) {
  const { tc } = textsOf('channels.settings.modals')
  const router = useRouter()

  const deeds: Record<Deed, (of: Channel) => Promise<unknown>> = {
    async archiveChannel({ id, meta }) {
      const isHere = stillHere()
      await (meta.is_archived ? unarchiveChannel : archiveChannel)(id)
      if (isHere()) await router.push({ name: 'channels' })
    },
    toggleDisabledGroup: (of) => setDisabled(of, !of.is_disabled),
    clearHistory: clearMessages,
    async leaveChannel({ id }) {
      const isHere = stillHere()
      await leaveChannel(id)
      if (isHere()) await router.push({ name: 'channels' })
    },
  }

  const running = ref<Deed>()
  const { run } = useTask(async (deed: Deed, asked: Channel) => {
    running.value = deed
    await deeds[deed](asked).finally(() => (running.value = undefined))
  })

  async function ask(deed: Deed) {
    const asked = channel()
    // some texts have a form for the way back and one for the way there
    const isBack = Boolean(deed === 'archiveChannel' ? asked.meta.is_archived : asked.is_disabled)
    const isSure = await confirmModal({
      title: tc(`${deed}.title`, isBack),
      text: tc(`${deed}.description`, isBack),
      okTitle: tc(`${deed}.submit`, isBack),
      cancelTitle: t(`channels.settings.modals.${deed}.cancel`),
      okVariant: deed === 'clearHistory' ? 'danger' : 'primary',
    })
    if (isSure) await run(deed, asked)
  }
  return { ask, running }
}
