import { computed, ref, shallowRef, watch } from 'vue'
import { useRoute } from 'vue-router'
import { can } from '@/core/utils/can'
import { waitFor } from '@/core/utils/wait'
import { channels, getUsers, reload } from '@/models/chat/channels'
import type { User } from '@/models/people/users'

/** A channel with its members, for the screens that change them. */
export function useEditedChannel(channelId: number) {
  const route = useRoute()
  const channel = computed(() => channels.find(channelId))
  const isKnown = ref(false)
  const failed = ref(false)
  const users = shallowRef<User[]>([])
  const userLoadFailed = ref(false)
  /** An answer of before the latest change would undo it. */
  let changes = 0

  async function loadUsers() {
    userLoadFailed.value = false
    if (!can('view-users', channel.value)) return
    const change = ++changes
    const [answer] = await Promise.allSettled([waitFor('fetching channel users', () => getUsers(channelId))])
    if (change !== changes) return
    if (answer.status === 'fulfilled') users.value = answer.value
    else userLoadFailed.value = true
  }

  function updateUsers(list: User[]) {
    changes++
    users.value = list
  }

  async function load() {
    failed.value = false
    // rows of some lists lack the rights or the number of members
    isKnown.value = Boolean(channel.value?.users_count && Object.keys(channel.value.can).length)
    // and rights change: until the present ones come, the known ones do
    await waitFor('fetching channel users', () => reload(channelId)).catch(() => (failed.value = !channel.value))
    isKnown.value = !failed.value
    await loadUsers()
  }
  void load()

  const showsMembers = () => route.name === 'edit-channel-general' && route.params['view'] !== 'settings'
  watch(
    () => route.path,
    () => isKnown.value && showsMembers() && loadUsers(),
  )

  return { isKnown, failed, users, userLoadFailed, load, loadUsers, updateUsers }
}
