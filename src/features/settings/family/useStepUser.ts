import { ref, watch } from 'vue'
import type { Registration } from '@/api/RegistrationApi'
import { useRegistrationStore } from '@/store/registration'

/** The child as a step changes it, and how the step hands it on. */
export function useStepUser() {
  const registration = useRegistrationStore()
  const user = ref<Registration>({})
  watch(
    () => registration.user,
    (given) => (user.value = { ...given }),
    { immediate: true },
  )
  function keep() {
    registration.user = user.value
    return true
  }
  return { user, keep }
}
