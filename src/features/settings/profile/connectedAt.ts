/*
 * Looks up the stored link by the key made of both ids and words its creation date; a missing
 * link, or one without a date, reads as a registration still pending.
 */
import { t } from '@/core/text/texts'
import { d } from '@/core/utils/dates'
import { userParent } from '@/models/people/users'

/** Since when two people belong together. */
export function connectedAt(childId: number, parentId: number): string {
  const link = userParent.find(userParent.keyOf({ user_id: childId, parent_id: parentId }))
  return link?.created_at
    ? t('settings.profile.relation_connected_at', { date: d.date_time(link.created_at) })
    : t('settings.profile.pending_registration')
}
