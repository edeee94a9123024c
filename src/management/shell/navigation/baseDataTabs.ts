/*
 * Builds the tabs of the base data pages, which share one route and differ in its `entity`
 * parameter, in the order of `kinds`.
 */
import { textsOf } from '@/core/text/texts'
import type { AdminTab } from '../../shared/adminTab'

const { t } = textsOf('management.base_data.tabs')
const kinds = ['teacher', 'grade', 'bookable', 'subject', 'time', 'course', 'holiday', 'settings'] as const

/** Each kind of base data has its tab. */
export const baseDataTabs = (): AdminTab[] =>
  kinds.map((entity) => ({ label: t(entity), route: { name: 'tt-management-basedata', params: { entity } } }))
