import { useRouter } from 'vue-router'
import { ChannelsApi } from '@/api/ChannelsApi'
import { attempt } from '@/core/http/attempt'
import { stillHere } from '@/core/routing/navigation'
import { waitFor } from '@/core/utils/wait'
import { channels } from '@/models/chat/channels'

/** Opens the chat with one other person, and begins it if there is none yet. */
export function useConversation() {
  const router = useRouter()

  const start = (user_id: number) =>
    waitFor('conversationBegin', () =>
      waitFor(`conversation${user_id}`, async () => {
        const isHere = stillHere()
        const { data } = await ChannelsApi.postChannelsStartConversation({ user_id })
        channels.insertOrUpdate(data)
        if (isHere()) await router.push({ name: 'channel-single-chat', params: { id: data.id }, hash: '#read' })
      }),
    )

  return { startConversation: (userId: number) => attempt(() => start(userId)) }
}
