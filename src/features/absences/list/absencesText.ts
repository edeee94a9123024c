/*
 * Writes absences as plain text: a title with name and date, then a translated passage for each,
 * with a blank line between them.
 */
import type { AbsenceReply } from '@/api/replies/classbook'
import { textsOf } from '@/core/text/texts'
import { d } from '@/core/utils/dates'
import { periodOf } from '../row/period'

/** Absences as a text for other programs. Those of one person need no names. */
export function absencesText(absences: readonly AbsenceReply[], entityName: string, isOfOnePerson: boolean): string {
  const { t } = textsOf('classbook.absences.export')
  const lines = absences.map((absence) => {
    const values = { displayDate: periodOf(absence).join(' - '), absenceType: absence.type.meta.name }
    if (isOfOnePerson) return t('absence_text_user', values)
    return t('absence_text', { ...values, userName: absence.user.meta?.displayname ?? '' })
  })
  // Nothing is put between the title and the first absence here, so a break there must come from
  // the title's text.
  return t('absence_title', { entityName, dateNow: d.date_time() }) + lines.join('\n\n')
}
