import { onScopeDispose, shallowRef, watch, type Ref } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { waitFor } from '@/core/utils/wait'
import { channels, type Channel } from '@/models/chat/channels'
import { me_id } from '@/models/people/me'

/** The user's groups with a name like this one, so that nobody creates a second one by mistake. */
export function useSuggestedChannels(name: Ref<string>) {
  const suggested = shallowRef<Channel[]>([])
  let searches = 0
  let typing: ReturnType<typeof setTimeout>

  async function find() {
    const search = ++searches
    const reply = await waitFor('findChannel', () =>
      UsersApi.getChannelsPaginatedSearch(me_id.value!, 1, name.value),
    ).catch(() => undefined) // the former ones still help
    if (reply && search === searches) suggested.value = reply.data.map((channel) => channels.make(channel))
  }

  function search() {
    clearTimeout(typing)
    typing = setTimeout(() => void find(), 300)
  }
  watch(name, search, { immediate: true })
  onScopeDispose(() => clearTimeout(typing))

  return suggested
}
