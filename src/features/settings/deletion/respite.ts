import type { DeletionStatus } from '@/api/UsersApi'
import { momentOf } from '@/core/http/platformTime'
import { t, tc } from '@/core/text/texts'

/** Once the administration has agreed, there is only so much time to change one's mind. */
export const isCancelable = (status: DeletionStatus, now: number) =>
  !status.deletion_request_approved || momentOf(status.deletion_reversion_window).isAfter(now)

const path = 'settings.delete_user.deletion_process.info_card'

/** How long that still is, in words. */
export function cancelTimeLeft({ deletion_reversion_window }: DeletionStatus, now: number): string {
  const end = momentOf(deletion_reversion_window)
  const hours = end.diff(now, 'hours')
  if (hours >= 1) return `${hours} ${tc(`${path}.hours`, hours)}`
  const minutes = end.diff(now, 'minutes')
  return minutes > 0 ? `${minutes} ${tc(`${path}.minute`, minutes)}` : t(`${path}.less_than_minute`)
}
