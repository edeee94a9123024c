import type { RouteLocationNamedRaw } from 'vue-router'
import { mySchool } from '@/models/people/me'

export const onboardingDefaultRoute = 'onboarding-start'

/** The screen to begin with, and to go to when another one is closed to the user. */
export const defaultRoute = (): RouteLocationNamedRaw & { name: string } =>
  mySchool.value?.state === 'ONBOARDING'
    ? { name: onboardingDefaultRoute, params: { schoolUuid: mySchool.value.uuid } }
    : { name: 'feed' }
