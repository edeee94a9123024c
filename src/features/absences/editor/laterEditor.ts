import { laterPart } from '@/core/text/laterPart'

/** One for all rows of a list. */
export const AbsenceEditor = laterPart(() => import('./AbsenceEditor.vue'))
