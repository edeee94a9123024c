import { useRouter } from 'vue-router'
import { attempt } from '@/core/http/attempt'
import { confirmModal } from '@/core/notices/confirmModal'
import { stillHere } from '@/core/routing/navigation'
import { t, textsOf } from '@/core/text/texts'
import { waitFor } from '@/core/utils/wait'
import {
  archiveChannel,
  clearMessages,
  leaveChannel,
  setDisabled,
  unarchiveChannel,
  type Channel,
} from '@/models/chat/channels'

export type Deed = 'archiveChannel' | 'toggleDisabledGroup' | 'clearHistory' | 'leaveChannel'

/** What changes a channel as a whole, for the user or for everybody. All of it asks first. */
export function useChannelDeeds(channel: () => Channel) {
  const { tc } = textsOf('channels.settings.modals')
  const router = useRouter()

  const deeds: Record<Deed, (of: Channel) => Promise<unknown>> = {
    async archiveChannel({ id, meta }) {
      const isHere = stillHere()
      await waitFor('archiveChannel', () => (meta.is_archived ? unarchiveChannel : archiveChannel)(id))
      if (isHere()) await router.push({ name: 'channels' })
    },
    toggleDisabledGroup: (of) => waitFor('toggleChannelDisabledState', () => setDisabled(of, !of.is_disabled)),
    clearHistory: (of) => waitFor('clearChatMessageHistory', () => clearMessages(of)),
    async leaveChannel({ id }) {
      const isHere = stillHere()
      await waitFor('leaveChannel', () => leaveChannel(id))
      if (isHere()) await router.push({ name: 'channels' })
    },
  }

  return async function ask(deed: Deed) {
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
    if (isSure) await attempt(() => deeds[deed](asked))
  }
}
