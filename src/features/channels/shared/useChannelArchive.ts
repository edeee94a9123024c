import { useRouter } from 'vue-router'
import { stillHere } from '@/core/routing/navigation'
import { waitFor } from '@/core/utils/wait'
import {
  archiveChannel as archive,
  revertPinnedState,
  toggleDisabled as setDisabled,
  toggleIsMuted as setMuted,
  toggleIsPinned,
  unarchiveChannel,
  type Channel,
} from '@/models/chat/channels'

/** What the rows of the chat list and the settings of a channel do alike. */
export function useChannelArchive() {
  const router = useRouter()

  async function archiveChannel(channelId: number, isArchived: boolean | undefined) {
    const isHere = stillHere()
    await waitFor('archiveChannel', () => (isArchived ? unarchiveChannel : archive)(channelId))
    if (isHere()) await router.push({ name: 'channels' })
  }

  const toggleDisabled = (channelId: number, isDisabled: boolean) =>
    waitFor('toggleChannelDisabledState', () => setDisabled(channelId, isDisabled))

  const toggleIsMuted = (channelId: number, isMuted: boolean | undefined) => setMuted(channelId, !isMuted)

  /** A switch follows its bound value only, so a refusal shows the asked state once and then the former one. */
  const togglePinnedState = (channel: Channel, isPinned: boolean) =>
    waitFor('togglePinnedState', () =>
      toggleIsPinned(channel, isPinned).catch(() => revertPinnedState(channel, isPinned)),
    )

  return { archiveChannel, toggleDisabled, toggleIsMuted, togglePinnedState }
}
