import type { ConfigType } from 'dayjs'
import type { Conference } from '@/api/replies/chat'
import { momentOf } from '@/core/http/platformTime'
import { dayjs } from '@/core/utils/dates'

const padded = (part: number) => String(part).padStart(2, '0')

/** Tells how it stands with a conference: every second anew, while its own times are read only once. */
export function conferenceTimes({ expires_at, ended_at }: Conference, createdAt: ConfigType) {
  const begin = momentOf(createdAt)
  const end = momentOf(expires_at)
  const duration = end.diff(begin, 'minutes')
  return (now: number) => {
    const elapsed = dayjs(now).diff(begin, 'seconds')
    const timeStarted = Math.floor(elapsed / 60)
    return {
      isFinished: end.isValid() && (Boolean(ended_at) || end.isBefore(now)),
      /** in minutes */
      timeStarted,
      joinPossible: `${padded(duration - 1 - timeStarted)}:${padded(59 - (elapsed % 60))}`,
    }
  }
}
