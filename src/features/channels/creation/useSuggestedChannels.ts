import { onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { ifPossible } from '@/core/http/attempt'
import { channels, type Channel } from '@/models/chat/channels'
import { me_id } from '@/models/people/me'

/** The user's groups with a name like this one, so that nobody creates a second one by mistake. */
export function useSuggestedChannels(name: Ref<string>) {
  const suggested = shallowRef<Channel[]>([])
  const isSearching = ref(false)
  let searches = 0
  let typing: ReturnType<typeof setTimeout>

  async function find() {
    const search = ++searches
    isSearching.value = true
    // without an answer, the former ones still help
    const reply = await ifPossible(() => UsersApi.getChannelsPaginatedSearch(me_id.value!, 1, name.value))
    if (search !== searches) return
    isSearching.value = false
    if (reply) suggested.value = reply.data.map((channel) => channels.make(channel))
  }

  function search() {
    clearTimeout(typing)
    typing = setTimeout(() => void find(), 300)
  }
  watch(name, search, { immediate: true })
  onScopeDispose(() => clearTimeout(typing))

  return { suggested, isSearching }
}
