import { ref, watch } from 'vue'
import type { Registration } from '@/api/RegistrationApi'

/** The child as a step changes it, until the step hands it on. */
export function useStepUser(userParent: () => Registration | null | undefined) {
  const user = ref<Registration>({})
  watch(userParent, (given) => (user.value = { ...given }), { immediate: true })
  return user
}
