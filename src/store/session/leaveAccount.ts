import { me, me_id } from '@/models/people/me'
import { hasDrafts } from '../drafts'
import { holdsUnsent } from '../unsent'
import { useMultiUsersStore } from './multiUsers'
import { useRootStore } from './root'
import { logout } from './signOut'

/** Signs the present user out. Of several accounts only this one, and another takes over. */
export const leaveAccount = () => {
  const accounts = useMultiUsersStore()
  return Object.keys(accounts.storedUsers).length > 1 && me.value
    ? accounts.removeAndLogoutUser({ ...me.value, authToken: useRootStore().authToken })
    : logout()
}

/** Whether something that this user has begun to write would go with his sign-in. */
export const losesTexts = (userId: number | null) => hasDrafts(userId) || (userId === me_id.value && holdsUnsent())
