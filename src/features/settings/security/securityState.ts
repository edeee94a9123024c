import { dayjs } from '@/core/utils/dates'
import type { User } from '@/models/people/users'

const daysUntilPasswordExpires = 400

const daysSince = (moment: string, now: number) => Math.abs(dayjs(now).diff(moment, 'day'))

/** How well an account is protected: 0 lacks an e-mail address, 1 has an old password, 2 no second factor, 3 is safe. */
export function securityState(
  { email, tfa_mode, password_changed_at }: Pick<User, 'email' | 'tfa_mode' | 'password_changed_at'>,
  now: number,
): 0 | 1 | 2 | 3 {
  if (!email) return 0
  if (tfa_mode) return 3
  return password_changed_at && daysSince(password_changed_at, now) > daysUntilPasswordExpires ? 1 : 2
}

/** 0 for today, 1 for yesterday, 2 for all before. */
export const daysAgo = (moment: string, now: number) =>
  Math.min(Math.abs(dayjs(now).startOf('day').diff(dayjs(moment).startOf('day'), 'day')), 2)
