import type { Middleware } from '@/core/routing/middleware'
import { can } from '@/core/utils/can'
import { me } from '@/models/people/me'
import { defaultRoute } from '@/store/session/defaultRoute'
import { authGuard } from '@/store/session/guards'
import { useRootStore } from '@/store/session/root'
import { userArrives } from '@/store/session/userArrives'
import { useUsersStore } from '@/store/session/users'

const rights = ['view-timetable-planner', 'manage-users', 'view-all-channels']
/** Whether the user has anything to administer. */
export const mayManage = () => rights.some((right) => can(right, me.value))

/** Keeps out who has nothing to administer. What others may see of which school, the platform decides. */
export const managementGuard: Middleware = async ({ name, params }) => {
  const [root, users] = [useRootStore(), useUsersStore()]
  if (!root.authToken && !root.loadAuthToken()) return '/'
  // the HTTP client tells what is wrong
  if (!me.value && !users.loading_self) users.getSelf().catch(() => {})
  await userArrives()
  if (!me.value) return '/'
  if (mayManage()) return

  // a school that is being set up begins for everybody with its own first page
  const home = defaultRoute()
  if (name !== home.name || params['schoolUuid'] !== home.params?.['schoolUuid']) return home
}

/** What most pages of the administration ask first. The others leave it to the platform who sees something there. */
export const management = [authGuard, managementGuard]
