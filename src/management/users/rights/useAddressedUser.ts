import { computed } from 'vue'
import { useRoute } from 'vue-router'
import { me_id } from '@/models/people/me'

/** Whose rights a form is about: the user of the address, or oneself. */
export function useAddressedUser() {
  const route = useRoute()
  return computed(() => {
    const { id } = route.params
    return id && id !== 'self' ? Number(id) : (me_id.value ?? 0)
  })
}
