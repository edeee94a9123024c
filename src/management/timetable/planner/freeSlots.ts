/*
 * Finds the labels of a day that are long enough, lie inside the lesson frame and overlap none of
 * the items given.
 */
import { TIME_GRID } from '@/core/settings/constants'
import { overlap } from '@/kit/time-grid/threads'
import { isInsideLessonFrame, type LessonFrame, type PeriodLabel } from '@/models/timetable/timeFrame'
import type { PlannedItem } from './plannedItems'

const { SHORT_BREAK_MAX_DURATION_MINUTES } = TIME_GRID.TIMETABLE

/**
 * Only breaks are measured: one of exactly the maximum length still counts as short and drops out,
 * while other labels pass however brief.
 */
const isLongEnough = ({ type, minutes_begins_at, minutes_ends_at }: PeriodLabel) =>
  type !== 'BREAK' || minutes_ends_at - minutes_begins_at > SHORT_BREAK_MAX_DURATION_MINUTES

/** The periods and long breaks of a day at which nothing takes place. */
export const freeSlots = (labels: readonly PeriodLabel[], frame: LessonFrame, items: readonly PlannedItem[]) =>
  labels.filter(
    (label) => isLongEnough(label) && isInsideLessonFrame(label, frame) && !items.some((item) => overlap(label, item)),
  )
