/*
 * Picks one sentence about the latest event of an absence: deletion outranks a change, and a
 * change outranks creation.
 */
import type { AbsenceReply } from '@/api/replies/classbook'
import { textsOf } from '@/core/text/texts'
import { d } from '@/core/utils/dates'

/** Who had an absence in his hands last, and when. */
export function lastChange({ deleted_at, created_at, updated_at, meta, author, edited_by }: Partial<AbsenceReply>) {
  const { t } = textsOf('classbook.absences.user_absences')
  const editor = edited_by?.meta?.displayname ?? ''
  if (deleted_at) return t('deleted_by', { user: editor, dateTime: d.date_time(deleted_at) })
  if (meta?.last_updated_at)
    return t('updated_by', { user: editor, dateTime: d.date_time(meta.last_updated_at || updated_at) })
  // Without a creation date that empty value is returned as it is, so there may be no text.
  return created_at && t('created_by', { user: author?.meta?.displayname ?? '', dateTime: d.date_time(created_at) })
}
