import { settings } from '@/core/settings/settings'

/** Not everybody is asked at once, but these schools are. */
export const isAsked = (schoolId: number | null | undefined) =>
  Boolean(schoolId) &&
  ((schoolId! >= 70800 && schoolId! < 80600) || [50261, settings.internalSchoolId].includes(schoolId!))

/** Where a device keeps that one of its users wants no more of it. */
export const keyFor = (userId: number) => `hideAppStoreFeedbackCard-2.0-${userId}`
