import type { Middleware } from '@/core/routing/middleware'
import { me, schoolHas } from '@/models/people/me'
import { useRootStore } from '@/store/session/root'
import { userArrives } from '@/store/session/userArrives'
import { useUsersStore } from '@/store/session/users'

/** Leads people of a school without chats to the list of their groups. */
export const channelsLiteGuard: Middleware = async ({ name }, from) => {
  const [root, users] = [useRootStore(), useUsersStore()]
  if (!root.authToken && !root.loadAuthToken()) return '/'
  // the HTTP client tells what is wrong
  if (!me.value && !users.loading_self) users.getSelf().catch(() => {})
  await userArrives(from.matched.length ? undefined : 2000)
  // nobody who opens the application is kept waiting: its first tab shows without him
  if (!me.value && users.loading_self) return
  if (!schoolHas('channels') && name !== 'lite-channels') return { name: 'lite-channels' }
}
