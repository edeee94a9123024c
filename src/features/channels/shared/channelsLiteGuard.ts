import type { Middleware } from '@/core/routing/middleware'
import { currentRoute, firstScreen, replaceBy } from '@/core/routing/navigation'
import { me, schoolHas } from '@/models/people/me'
import { useRootStore } from '@/store/session/root'
import { userArrives } from '@/store/session/userArrives'
import { useUsersStore } from '@/store/session/users'

const groups = { name: 'lite-channels' }

/** Leads people of a school without chats to the list of their groups. */
export const channelsLiteGuard: Middleware = async ({ name }, from) => {
  const root = useRootStore()
  const users = useUsersStore()
  if (!root.authToken && !root.loadAuthToken()) return '/'
  // the HTTP client tells what is wrong
  if (!me.value && !users.loading_self) users.getSelf().catch(() => {})
  await userArrives(from.matched.length ? undefined : 2000)
  // nobody who opens the application is kept waiting: its first tab shows without him, until his school is known
  if (!me.value && users.loading_self) {
    const leadOn = () => me.value && !schoolHas('channels') && currentRoute()?.name === name && replaceBy(groups)
    void Promise.all([userArrives(), firstScreen()]).then(leadOn)
    return
  }
  if (!schoolHas('channels') && name !== groups.name) return groups
}
