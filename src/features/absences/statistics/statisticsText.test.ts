/*
 * Follows one reply through the figures into the exported text, with gaps left in the counts on
 * purpose to see them become zeros.
 */
import { expect, it } from 'vitest'
import { figuresOf } from './figures'
import { statisticsText } from './statisticsText'

const statistics = {
  SUM: { days_missed_count: 5, whole_lessons_missed_count: '21' },
  EXCUSED: { whole_day_missed_count: 3, partial_day_missed_count: 1, whole_lessons_missed_count: 18 },
  UNEXCUSED: { partial_day_missed_count: 2 },
  gradeEnrollments: [],
  whole_day_available: 118,
  whole_lesson_available: 671,
}

it('counts what was missed, and writes it down with all zeros', () => {
  const figures = figuresOf(statistics)
  // 5 is taken as it came, 4 is 3 whole and 1 partial day, and 2 is no whole and 2 partial days.
  expect(figures.missingDaysCompletePartial).toEqual([5, 4, 2])
  expect(figures.overallMissingHours).toEqual([21, 18, 0])
  const text = statisticsText(statistics, 'Ben')
  expect(text).toMatch(/^Statistik von Ben \(Stand: .*\):\n\nGanz gefehlte Stunden \(gesamt\): 21 → \(18 ✅ \/ 0 ❌\)/)
  expect(text).toContain('118 Schultage, 671 Unterrichtsstunden')
})
