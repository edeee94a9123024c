import { ref, watch } from 'vue'
import type { Registration } from '@/api/RegistrationApi'

/** What a step changes until it hands it on. */
export function useLocalUser(user: () => Registration) {
  const localUser = ref<Registration>({ ...user() })
  watch(user, (given) => (localUser.value = { ...given }))
  return localUser
}
