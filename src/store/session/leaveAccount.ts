import { me } from '@/models/people/me'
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
