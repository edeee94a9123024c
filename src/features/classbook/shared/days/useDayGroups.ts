import { computed } from 'vue'
import { d } from '@/core/utils/dates'
import { language } from '@/core/text/texts'

export interface DayGroup<Row> {
  date: string
  rows: readonly Row[]
}

/** The same moments come again and again: a class has a lesson at eight as all others do. */
const labels = new Map<string, string>()
function labelOf(moment: string): string {
  const key = `${language.value} ${moment}`
  const known = labels.get(key)
  if (known !== undefined) return known
  const label = d.weekdayshort_date_monthshort_yearshort(moment)
  labels.set(key, label)
  return label
}

const isUnchanged = (now: readonly unknown[], before?: readonly unknown[]) =>
  before?.length === now.length && now.every((row, index) => row === before[index])

/**
 * The rows of a list under the days to which they belong, in the order in which the days come first. A day whose rows
 * are still the same stays the same object, so that a new page draws only what it brings.
 */
export function useDayGroups<Row>(rows: () => readonly Row[], timeOf: (row: Row) => string) {
  return computed((before: DayGroup<Row>[] = []) => {
    const days = new Map<string, Row[]>()
    for (const row of rows()) {
      const date = labelOf(timeOf(row))
      const day = days.get(date)
      if (day) day.push(row)
      else days.set(date, [row])
    }
    const known = new Map(before.map((group) => [group.date, group]))
    return [...days].map(([date, now]): DayGroup<Row> => {
      const group = known.get(date)
      return group && isUnchanged(now, group.rows) ? group : { date, rows: now }
    })
  })
}
