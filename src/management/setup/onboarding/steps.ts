import type { RouteLocationNamedRaw } from 'vue-router'
import type { Onboarding } from '@/api/SchoolApi'

type Step = Exclude<keyof Onboarding, 'meta'>

/** The screens of each step. It begins with the first one. */
const onboardingBaseRoutes: Record<Step, readonly [entry: string, ...others: string[]]> = {
  PENDING: ['onboarding-start'],
  SCHOOL_UPDATED: ['onboarding-edit-school'],
  TIMETABLE_UPDATED: ['onboarding-web-interface-auto', 'onboarding-web-interface'],
  USER_UPDATED: ['onboarding-import-users', 'onboarding-generate-users', 'onboarding-user-upload-success'],
  BASE_UPDATED: ['onboarding-basedata'],
  BOOKING_COMPLETED: ['onboarding-book-call'],
  COMPLETED: ['onboarding-success'],
}
const order = Object.keys(onboardingBaseRoutes) as Step[]

export const entryOf = (step: Step): RouteLocationNamedRaw => {
  const [name] = onboardingBaseRoutes[step]
  return name === 'onboarding-basedata' ? { name, params: { entity: 'teacher' } } : { name }
}

/** Where somebody stands who sees a screen of the wizard. Not every school has every step. */
export function standing(done: Onboarding, screen: string) {
  const steps = order.filter((step) => step in done)
  const here = steps.find((step) => onboardingBaseRoutes[step].includes(screen))
  const position = here ? steps.indexOf(here) : -1
  const next = steps[position + 1]
  const current = steps.find((step) => done[step] === false)
  // the files of the new accounts can be skipped by who has gone on before
  const deciding = screen === 'onboarding-user-upload-success' ? next : here
  return {
    here,
    /** the first that is not done */
    current,
    /** those before it */
    completed: current ? steps.slice(0, steps.indexOf(current)) : [],
    next: next ? entryOf(next) : { name: 'onboarding-success' },
    previous: entryOf(steps[position - 1] ?? 'PENDING'),
    isDone: Boolean(deciding && done[deciding]),
    progress: (position + 1) / (Object.keys(done).length || 1),
  }
}
