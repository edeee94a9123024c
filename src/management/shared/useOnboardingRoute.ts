import { computed } from 'vue'
import { useRoute } from 'vue-router'

/** Some pages are steps of the wizard for new schools too. */
export function useOnboardingRoute() {
  const route = useRoute()
  return { isOnboarding: computed(() => Boolean(route.meta.onboarding)) }
}
