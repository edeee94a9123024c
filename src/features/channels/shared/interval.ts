import { dayjs } from '@/core/utils/dates'

export const periods = ['minute', 'hour', 'day', 'week', 'month'] as const
export type Period = (typeof periods)[number]

/** How many seconds a chat stays open. A month has the length that it has after the first of January. */
export function intervalOf(count: number, period: Period): number {
  const begin = dayjs(0)
  return begin.add(count, period).diff(begin, 'second')
}
