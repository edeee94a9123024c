import type { DeletionStatus } from '@/api/UsersApi'
import { asWritten } from '@/core/http/platformTime'
import { t, tc } from '@/core/text/texts'
import { dayjs } from '@/core/utils/dates'

/** The platform names the end by its own clock, while the device may show the time of another country. */
const there = (now: number) => dayjs(asWritten(new Date(now)))

/** Once the administration has agreed, there is only so much time to change one's mind. */
export const isCancelable = (status: DeletionStatus, now: number) =>
  !status.deletion_request_approved || there(now).isBefore(status.deletion_reversion_window)

const path = 'settings.delete_user.deletion_process.info_card'

/** How long that still is, in words. */
export function cancelTimeLeft({ deletion_reversion_window }: DeletionStatus, now: number): string {
  const end = dayjs(deletion_reversion_window)
  const hours = end.diff(there(now), 'hours')
  if (hours >= 1) return `${hours} ${tc(`${path}.hours`, hours)}`
  const minutes = end.diff(there(now), 'minutes')
  return minutes > 0 ? `${minutes} ${tc(`${path}.minute`, minutes)}` : t(`${path}.less_than_minute`)
}
