import { laterPart } from '@/core/text/laterPart'

/** One for all rows of a list. */
export const AbsenceHistory = laterPart(() => import('./AbsenceHistory.vue'))
