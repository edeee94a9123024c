import { tc } from '@/core/text/texts'
import { dayjs } from '@/core/utils/dates'

/** How long somebody may still change his mind, in whole hours, and in minutes at the end. */
export function getTimeUntilDeletion(window?: string | null): { time: number; unit: string } {
  const end = dayjs(window ?? undefined)
  const hours = end.diff(dayjs(), 'hours')
  const [time, unit] =
    hours >= 1 ? [hours, 'hours' as const] : [Math.max(0, end.diff(dayjs(), 'minutes')), 'minutes' as const]
  return { time, unit: tc(`management.management_users.fields.${unit}`, time) }
}
