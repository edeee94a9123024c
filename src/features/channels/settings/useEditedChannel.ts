import { computed, inject, provide, ref, shallowRef, watch, type InjectionKey } from 'vue'
import { useRoute } from 'vue-router'
import { isGoneOrForbidden } from '@/core/http/requestError'
import { useLoad } from '@/core/http/useLoad'
import { can } from '@/core/utils/can'
import { getUsers } from '@/models/chat/channelDeeds'
import { channels, reloadChannel, type Channel } from '@/models/chat/channels'
import type { User } from '@/models/people/users'

/** A channel with its members, for the screens that change them. */
function createEditedChannel(channelId: number) {
  const route = useRoute()
  /** One that was left stays on the screen until the next one is there. */
  const channel = computed<Channel | undefined>((last) => channels.find(channelId) ?? last)
  const users = shallowRef<User[]>([])
  const isLoadingUsers = ref(false)
  const userLoadFailed = ref(false)
  /** An answer of before the latest change would undo it. */
  let changes = 0

  async function loadUsers() {
    userLoadFailed.value = false
    if (!can('view-users', channel.value)) return
    const change = ++changes
    isLoadingUsers.value = true
    const [answer] = await Promise.allSettled([getUsers(channelId)])
    if (change !== changes) return
    isLoadingUsers.value = false
    if (answer.status === 'fulfilled') users.value = answer.value
    else userLoadFailed.value = true
  }

  function updateUsers(list: User[]) {
    changes++
    isLoadingUsers.value = false
    users.value = list
  }

  /** Rows of some lists lack the rights or the number of members. */
  const isComplete = () => Boolean(channel.value?.users_count && Object.keys(channel.value.can).length)

  /** Rights change: until the present ones come, the known ones do. */
  async function find(): Promise<'known' | 'gone'> {
    try {
      await reloadChannel(channelId)
    } catch (failure) {
      if (isGoneOrForbidden(failure)) return 'gone'
      if (!channel.value) throw failure
    }
    void loadUsers()
    return 'known'
  }
  const { data, failed, load } = useLoad(() => channelId, find)
  const state = computed(() => data.value ?? (isComplete() ? 'known' : undefined))

  const showsMembers = () => route.name === 'edit-channel-general' && route.params['view'] !== 'settings'
  watch(
    () => route.path,
    () => data.value === 'known' && showsMembers() && loadUsers(),
  )

  return { channelId, channel, state, failed, load, users, isLoadingUsers, userLoadFailed, loadUsers, updateUsers }
}

const key: InjectionKey<ReturnType<typeof createEditedChannel>> = Symbol('edited channel')

/** For the frame of those screens. */
export function provideEditedChannel(channelId: number) {
  const edited = createEditedChannel(channelId)
  provide(key, edited)
  return edited
}
export const useEditedChannel = () => inject(key)!
