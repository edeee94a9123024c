import type { Middleware } from '@/core/routing/middleware'
import { me, mySchool } from '@/models/people/me'
import { useRootStore } from '@/store/session/root'
import { userArrives } from '@/store/session/userArrives'
import { useUsersStore } from '@/store/session/users'

/** Leads people of a school without chats to the list of their groups. */
export const channelsLiteGuard: Middleware = async ({ name }) => {
  const [root, users] = [useRootStore(), useUsersStore()]
  if (!root.authToken && !root.loadAuthToken()) return '/'
  // the HTTP client tells what is wrong
  if (!me.value && !users.loading_self) users.getSelf().catch(() => {})
  await userArrives()
  const hasChats = Number(mySchool.value?.properties?.['channels'])
  if (!hasChats && name !== 'lite-channels') return { name: 'lite-channels' }
}
