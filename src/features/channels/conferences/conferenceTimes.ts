import type { ConfigType } from 'dayjs'
import type { Conference } from '@/api/replies/chat'
import { dayjs } from '@/core/utils/dates'

const padded = (part: number) => String(part).padStart(2, '0')

export function conferenceTimes({ expires_at, ended_at }: Conference, createdAt: ConfigType, now: number) {
  const duration = dayjs(expires_at).diff(createdAt, 'minutes')
  const elapsed = dayjs(now).diff(createdAt, 'seconds')
  const timeStarted = Math.floor(elapsed / 60)
  return {
    isFinished: Boolean(expires_at) && (Boolean(ended_at) || dayjs(now).isAfter(expires_at)),
    /** in minutes */
    timeStarted,
    joinPossible: `${padded(duration - 1 - timeStarted)}:${padded(59 - (elapsed % 60))}`,
  }
}
