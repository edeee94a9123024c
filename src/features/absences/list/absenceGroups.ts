/*
 * Gathers absences under headings made of their days, with the heading text itself as the key.
 */
import type { AbsenceReply } from '@/api/replies/classbook'
import { d } from '@/core/utils/dates'

export interface AbsenceGroup {
  title: string
  rows: AbsenceReply[]
}

/** The same days below one heading, in the order in which they come. */
export function absenceGroups(rows: readonly AbsenceReply[]): AbsenceGroup[] {
  const groups = new Map<string, AbsenceReply[]>()
  for (const row of rows) {
    const days = [row.begins_at, row.ends_at].map(d.weekdayshort_date_monthshort_yearshort)
    // Equal days collapse in the set, so an absence within one day gets a single date, not a
    // range.
    const title = [...new Set(days)].join(' - ')
    const group = groups.get(title)
    if (group) group.push(row)
    else groups.set(title, [row])
  }
  return [...groups].map(([title, members]) => ({ title, rows: members }))
}
