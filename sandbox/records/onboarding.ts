import type { Platform } from '../platform.ts'
import { state } from '../state.ts'

const fresh = () => ({
  done: {
    PENDING: false,
    SCHOOL_UPDATED: false,
    TIMETABLE_UPDATED: false,
    USER_UPDATED: false,
    BASE_UPDATED: false,
    BOOKING_COMPLETED: false,
    COMPLETED: false,
  },
  /** the accounts that were made on the way */
  bulk_uuid: null as string | null,
})
export type Step = keyof ReturnType<typeof fresh>['done']

const schools = state(() => new Map<number, ReturnType<typeof fresh>>())

export function onboardingOf(platform: Platform, school_id: number) {
  const known = schools(platform).get(school_id) ?? fresh()
  schools(platform).set(school_id, known)
  return known
}

/** The platform notices by itself what a school has done. */
export function finish(platform: Platform, school_id: number, step: Step, bulk_uuid?: string): void {
  const onboarding = onboardingOf(platform, school_id)
  Object.assign(onboarding.done, { PENDING: true, [step]: true })
  if (bulk_uuid) onboarding.bulk_uuid = bulk_uuid
}

/** Accounts that are taken back have to be made once more. */
export function reopenAccounts(platform: Platform, school_id: number, bulk_uuid: string): void {
  const onboarding = onboardingOf(platform, school_id)
  if (onboarding.bulk_uuid !== bulk_uuid) return
  onboarding.bulk_uuid = null
  onboarding.done.USER_UPDATED = false
}
