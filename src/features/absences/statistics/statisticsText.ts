/*
 * Writes a statistics reply as plain text: the figures are worked out first, then put into two
 * translated texts, a title and a body. The title carries the current time, so two calls with the
 * same reply can differ.
 */
import type { StatisticsReply } from '@/api/replies/classbook'
import { textsOf } from '@/core/text/texts'
import { d } from '@/core/utils/dates'
import { figuresOf } from './figures'

/** The statistics as a text for other programs. */
export function statisticsText(statistics: StatisticsReply, entityName: string): string {
  const { t } = textsOf('classbook.statistics.export')
  const figures = figuresOf(statistics)
  // Each figure is taken apart by position, in the order total, excused, unexcused. A swap here
  // would go unnoticed by the types, as all three are numbers.
  const [totalMissingHours, totalMissingHoursExcused, totalMissingHoursUnexcused] = figures.overallMissingHours
  const [totalMissingDays, missingDaysExcused, missingDaysUnexcused] = figures.missingDaysCompletePartial
  const [totalMissingFullDays, missingFullDaysExcused, missingFullDaysUnexcused] = figures.missingDaysComplete
  const [totalMissingPartialDays, missingPartialDaysExcused, missingPartialDaysUnexcused] = figures.missingDaysPartial
  // These are whole lessons missed on days that were missed in part. Lessons missed in part are
  // the incomplete hours below.
  const [totalPartialMissingHours, partialMissingHoursExcused, partialMissingHoursUnexcused] =
    figures.missingHoursWithoutCompleteDays
  const [totalIncompleteHours, incompleteHoursExcused, incompleteHoursUnexcused] = figures.incompleteHours
  // The variable names double as the names under which the values are handed to the text, so
  // renaming one here also changes what the text receives.
  return (
    t('statistics_title', { entityName, dateNow: d.date_time() }) +
    t('statistics_text', {
      totalMissingHours,
      totalMissingHoursExcused,
      totalMissingHoursUnexcused,
      totalMissingDays,
      missingDaysExcused,
      missingDaysUnexcused,
      totalMissingFullDays,
      missingFullDaysExcused,
      missingFullDaysUnexcused,
      totalMissingPartialDays,
      missingPartialDaysExcused,
      missingPartialDaysUnexcused,
      totalPartialMissingHours,
      partialMissingHoursExcused,
      partialMissingHoursUnexcused,
      totalIncompleteHours,
      incompleteHoursExcused,
      incompleteHoursUnexcused,
      wholeSchoolDays: statistics.whole_day_available,
      wholeLessons: statistics.whole_lesson_available,
    })
  )
}
