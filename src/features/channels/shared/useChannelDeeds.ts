import { ref } from 'vue'
import { useTask } from '@/core/http/useTask'
import { confirmModal } from '@/core/notices/confirmModal'
import { notice } from '@/core/notices/notices'
import { stillHere } from '@/core/routing/navigation'
import { useWayOut } from '@/core/routing/useWayBack'
import { t, textsOf } from '@/core/text/texts'
import { can } from '@/core/utils/can'
import { archiveChannel, clearMessages, leaveChannel, setDisabled, unarchiveChannel } from '@/models/chat/channelDeeds'
import type { Channel } from '@/models/chat/channels'
import { chatList } from './chatOf'

export type Deed = 'archiveChannel' | 'toggleDisabledGroup' | 'clearHistory' | 'leaveChannel'

/** Before the group's content has its place in the new school year, nobody can put it away. */
export const waitsForMove = (channel: Channel) => !channel.is_disabled && can('move-channel-content', channel)

/** What changes a channel as a whole, for the user or for everybody. All of it asks first. */
export function useChannelDeeds(channel: () => Channel) {
  const { tc } = textsOf('channels.settings.modals')
  const showChats = useWayOut(chatList())

  const deeds: Record<Deed, (of: Channel) => Promise<unknown>> = {
    async archiveChannel({ id, meta }) {
      const isHere = stillHere()
      await (meta.is_archived ? unarchiveChannel : archiveChannel)(id)
      if (isHere()) await showChats()
    },
    toggleDisabledGroup: (of) => setDisabled(of, !of.is_disabled),
    clearHistory: clearMessages,
    async leaveChannel({ id }) {
      const isHere = stillHere()
      await leaveChannel(id)
      if (isHere()) await showChats()
    },
  }

  const running = ref<Deed>()
  const { run } = useTask(async (deed: Deed, asked: Channel) => {
    running.value = deed
    await deeds[deed](asked).finally(() => (running.value = undefined))
  })

  async function ask(deed: Deed) {
    const asked = channel()
    if (deed === 'toggleDisabledGroup' && waitsForMove(asked))
      return notice({ type: 'info', text: t('chats.content_move.group_deactivate_disabled') })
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
