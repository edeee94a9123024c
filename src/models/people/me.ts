import { computed, ref } from 'vue'
import type { UserReply } from '@/api/replies/people'
import { UsersApi } from '@/api/UsersApi'
import { updateStored } from '@/core/http/cacheHttp'
import type { SchoolSwitch } from './schoolProperties'
import { schoolOf, users, type User } from './users'

/** Who is signed in. The sign-in says so. */
export const me_id = ref<number | null>(null)
/** Families name everybody with few of the rights that his profile has, and the signed-in user with fewer than he has. */
users.trim = (user) => {
  const { can, ...relative } = user as Partial<User>
  if (relative.id === me_id.value) return relative
  // only the family says which child waits for its registration
  return can ? { ...relative, can: { ...users.find(relative.id)?.can, register: 0, ...can } } : relative
}
export const me = computed(() => users.find(me_id.value))
export const mySchool = computed(() => me.value && schoolOf(me.value))

/**
 * The next start begins with the stored copy of the signed-in user. It must not ask him again what he has answered, nor
 * count what he does when he has declined.
 */
export async function rememberMe(userId: number, change: Partial<UserReply>): Promise<void> {
  // not every answer has all of his school and family
  const { school: _, childs: __, parents: ___, ...own } = change
  if (userId === me_id.value) await updateStored(UsersApi.selfUrl(), own)
}

/** Whether something is switched on for the user's school. */
export const schoolHas = (name: SchoolSwitch): boolean => Boolean(mySchool.value?.properties?.[name])

/** Whether the user's school signs in by a method, an identity provider for instance. */
export const isAuthMethod = (method: string): boolean => mySchool.value?.auth_driver?.method === method
