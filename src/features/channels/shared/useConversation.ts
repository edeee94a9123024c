import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { ChannelsApi } from '@/api/ChannelsApi'
import { useTask } from '@/core/http/useTask'
import { stillHere } from '@/core/routing/navigation'
import { channels } from '@/models/chat/channels'

/** Opens the chat with one other person, and begins it if there is none yet. */
export function useConversation() {
  const router = useRouter()
  /** with whom it is being opened */
  const partner = ref<number>()

  const { run: startConversation, isRunning } = useTask(async (user_id: number) => {
    const isHere = stillHere()
    partner.value = user_id
    const { data } = await ChannelsApi.postChannelsStartConversation({ user_id })
    channels.insertOrUpdate(data)
    if (isHere()) await router.push({ name: 'channel-single-chat', params: { id: data.id }, hash: '#read' })
  })

  return { startConversation, partner, isRunning }
}
