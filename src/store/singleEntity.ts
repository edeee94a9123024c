import { CLASSBOOK_ALL_IDS } from '@/core/settings/constants'

/** Whether an id means one grade, course or user, and not all of them. */
export const isSingleEntity = (id: unknown): boolean => !Object.values<unknown>(CLASSBOOK_ALL_IDS).includes(id)
