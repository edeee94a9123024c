/*
 * Turns an account into three labelled texts for comparing namesakes, with `isKnown` telling real
 * values from substitutes.
 */
import type { UserReply } from '@/api/replies/people'
import { textsOf } from '@/core/text/texts'
import { d } from '@/core/utils/dates'

const { t } = textsOf('management.school_year_change.duplicated_users.table')

/** What tells namesakes apart. The one with nothing to show is mostly the one to remove. */
export function detailsOf({ grade, created_at, state, last_seen_at }: UserReply) {
  // An empty class name counts as unknown too, hence `||` below.
  const className = grade?.meta?.displayname
  // Used only without a date: an active account is registered, just not known since when.
  const unregistered = state === 'ACTIVE' ? t('registered_no_date') : t('registered_none')
  return [
    { key: 'grade', text: className || t('no_grade'), isKnown: Boolean(className) },
    { key: 'registered_at', text: created_at ? d.date_time(created_at) : unregistered, isKnown: Boolean(created_at) },
    {
      key: 'last_seen_at',
      text: last_seen_at ? d.date_time(last_seen_at) : t('active_never'),
      isKnown: Boolean(last_seen_at),
    },
  ]
}
