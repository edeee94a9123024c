/*
 * Turns the counts of a statistics reply into triples of total, excused and unexcused, which the
 * text export takes apart by position.
 */
import type { MissedCounts, StatisticsReply } from '@/api/replies/classbook'

/** All, excused and unexcused. */
export type Figure = [total: number, excused: number, unexcused: number]

/**
 * Adds up the named fields. Counts may come as text or be missing: '21' counts as 21, undefined as
 * 0.
 */
const count = (counts: MissedCounts, ...fields: (keyof MissedCounts)[]) =>
  fields.reduce((sum, field) => sum + (Number(counts[field]) || 0), 0)

/** What the statistics show of somebody's absences. */
export function figuresOf({ SUM, EXCUSED, UNEXCUSED }: StatisticsReply) {
  const each = (field: keyof MissedCounts): Figure => [
    count(SUM, field),
    count(EXCUSED, field),
    count(UNEXCUSED, field),
  ]
  const days = (counts: MissedCounts) => count(counts, 'whole_day_missed_count', 'partial_day_missed_count')
  // The total of days has its own field and is not the sum of the other two, so 5 may stand beside
  // 4 and 2.
  return {
    overallMissingHours: each('whole_lessons_missed_count'),
    missingDaysCompletePartial: [count(SUM, 'days_missed_count'), days(EXCUSED), days(UNEXCUSED)] as Figure,
    missingDaysComplete: each('whole_day_missed_count'),
    missingDaysPartial: each('partial_day_missed_count'),
    missingHoursWithoutCompleteDays: each('whole_lessons_missed_on_partly_days_count'),
    incompleteHours: each('partial_lessons_missed_count'),
  }
}
