import type { RouteLocationRaw } from 'vue-router'
import { ifPossible } from '@/core/http/attempt'
import type { Middleware } from '@/core/routing/middleware'
import { me } from '@/models/people/me'
import { childsOf, users, type User } from '@/models/people/users'
import { userArrives } from '@/store/session/userArrives'
import { useUsersStore } from '@/store/session/users'

/** Windows that open over any timetable. */
const windows = ['event-creation', 'event-categories', 'event-locations', 'event-participants']

const hasTimetable = ({ grade_id, shortcut_id }: User) => Boolean(grade_id || shortcut_id)

/** Parents see that of a child, the first one that is in a class. */
async function ownTimetable(): Promise<RouteLocationRaw | undefined> {
  await userArrives(3000)
  const user = me.value
  if (!user) return undefined
  // without the family there is still the user's own
  if (user.type === 'PARENT' && !childsOf(user).length) await ifPossible(() => useUsersStore().getFamily())
  const children = user.shortcut_id ? [] : childsOf(user)
  const { id } = children.find((child) => child.grade_id) ?? children[0] ?? user
  return { name: 'timetable', params: { entity: 'users', id } }
}

/** Finds the timetable of the signed-in user, and leads people without one to where they get it. */
export const timetableEntityGuard: Middleware = ({ name, params, query }) => {
  if (windows.some((key) => key in query)) return
  const { entity, id } = params
  if (!entity && !id) return ownTimetable()
  const user = entity === 'users' ? users.find(String(id)) : undefined
  if (user && !hasTimetable(user) && name !== 'timetableMissing') return { name: 'timetableMissing', params: { id } }
}

/** Closes a lesson when the grid turns to other days, and opens none that has no day. */
export const timetableLessonGuard: Middleware = (to, from) => {
  const { lessonId, entity, id } = to.params
  if (!lessonId) return
  const timetable = { name: 'timetable', params: { entity, id } }
  if (from.query['startDate'] && from.query['startDate'] !== to.query['startDate'])
    return { ...timetable, query: to.query, replace: true }
  const day = String(lessonId).split('-')[1]
  if (day && Number.isFinite(Number(day))) return
  // the screen before is still there, if there is one
  return from.matched.length ? false : timetable
}

/** Feedback is about a lesson. */
export const feedbackLessonGuard: Middleware = ({ query }) => {
  if (!query['lesson']) return { name: 'timetable-middle' }
}
