import { computed } from 'vue'
import { useRoute } from 'vue-router'

/** Staff who bring a school onto the platform stay in their own administration: the new school has a place of its own in the address. */
export function useActivationRoute() {
  const route = useRoute()
  return {
    isActivationProcess: computed(() => String(route.name).includes('school-activation')),
    schoolUuidInLeadContext: computed(() => String(route.params['uuid'] || route.params['schoolUuid'])),
  }
}
