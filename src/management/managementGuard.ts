import type { Middleware } from '@/core/routing/middleware'
import { can } from '@/core/utils/can'
import { me, mySchool } from '@/models/people/me'
import { getCurrentActiveClassbook } from '@/models/people/schools'
import { defaultRoute } from '@/store/session/defaultRoute'
import { authGuard } from '@/store/session/guards'
import { useRootStore } from '@/store/session/root'
import { userArrives } from '@/store/session/userArrives'
import { useUsersStore } from '@/store/session/users'

const rights = ['view-timetable-planner', 'manage-users', 'view-all-channels']
/** Whether the user has anything to administer. */
export const mayManage = () => rights.some((right) => can(right, me.value))

/** Each of these opens some pages of the administration to people who administer nothing else. */
function administersSomething(): boolean {
  const school = mySchool.value
  const more = [
    ...['manage-roles', 'hard-delete', 'manage-kivo', 'manage-kivo-sales'].map((right) => can(right, me.value)),
    ...['manage-periods', 'change-schoolyear'].map((right) => can(right, school?.timetable)),
    ...['manage-classbook', 'manage-exports', 'manage-absence-types'].map((right) =>
      can(right, school && getCurrentActiveClassbook(school)),
    ),
  ]
  return mayManage() || more.includes(true)
}

const guardBy =
  (mayEnter: () => boolean): Middleware =>
  async ({ name, params }) => {
    const root = useRootStore()
    const users = useUsersStore()
    if (!root.authToken && !root.loadAuthToken()) return '/'
    // the HTTP client tells what is wrong
    if (!me.value && !users.loading_self) users.getSelf().catch(() => {})
    await userArrives()
    if (!me.value) return '/'
    if (mayEnter()) return

    // a school that is being set up begins for everybody with its own first page
    const home = defaultRoute()
    if (name !== home.name || params['schoolUuid'] !== home.params?.['schoolUuid']) return home
  }

/** Keeps out who has nothing to administer. What others may see of which school, the platform decides. */
export const managementGuard = guardBy(mayManage)

/** What most pages of the administration ask first. */
export const management = [authGuard, managementGuard]
/** The others are also for people who have only a part of it, such as the roles or the class books. */
export const partOfManagement = [authGuard, guardBy(administersSomething)]
