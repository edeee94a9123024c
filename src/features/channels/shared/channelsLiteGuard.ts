import { watch } from 'vue'
import type { Middleware } from '@/core/routing/middleware'
import { me } from '@/models/people/me'
import { schoolOf } from '@/models/people/users'
import { useRootStore } from '@/store/session/root'
import { useUsersStore } from '@/store/session/users'

/** Passes as soon as the signed-in user is known, or cannot be fetched. */
async function userIsKnown(): Promise<void> {
  const users = useUsersStore()
  if (me.value) return
  if (!users.loading_self) users.getSelf().catch(() => {})
  await new Promise<void>((pass) => {
    const stop = watch([me, () => users.loading_self], ([user, loading]) => {
      if (!user && loading) return
      stop()
      pass()
    })
  })
}

/** Leads people of a school without chats to the list of their groups. */
export const channelsLiteGuard: Middleware = async ({ name }) => {
  const root = useRootStore()
  if (!root.authToken && !root.loadAuthToken()) return '/'
  await userIsKnown()
  const hasChats = me.value && Number(schoolOf(me.value)?.properties?.['channels'])
  if (!hasChats && name !== 'lite-channels') return { name: 'lite-channels' }
}
