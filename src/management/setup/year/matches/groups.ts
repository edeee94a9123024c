/*
 * Splits rows by class name into ordered groups; whoever has no class falls under a translated
 * word, one for teachers and one for everybody else.
 */
import type { CsvMatch } from '@/api/replies/management'
import { t } from '@/core/text/texts'

/**
 * An empty shortcut counts as no class, since || skips it.
 */
function nameOf(person: { grade?: { shortcut: string } | null; type?: string } | null | undefined): string {
  return person?.grade?.shortcut || (person?.type === 'TEACHER' ? t('ui.teacher') : t('ui.no_grade'))
}

/** Rows below their classes: first those that are numbers, in their order, then as they come. */
export function groupsOf(rows: readonly CsvMatch[], forNewPeople: boolean): [name: string, rows: CsvMatch[]][] {
  const groups = new Map<string, CsvMatch[]>()
  for (const row of rows) {
    const name = nameOf(forNewPeople ? row.csv_user : row.user)
    const group = groups.get(name)
    if (group) group.push(row)
    else groups.set(name, [row])
  }
  const isNumber = ([name]: [string, unknown]) => /^\d+$/.test(name)
  // A Map keeps the order of insertion and the sort is stable, so '05' and '5' remain two groups
  // in order of arrival.
  const all = [...groups]
  return [
    ...all.filter(isNumber).sort(([one], [other]) => Number(one) - Number(other)),
    ...all.filter((group) => !isNumber(group)),
  ]
}
