import { same } from '@/core/utils/same'

type Fields = Record<string, unknown>

const hasFields = (value: unknown): value is Fields => (value as object | null)?.constructor === Object

/** What an answer says, but for what was changed since it was asked for. `before` is how things were then. */
export function newest(before: unknown, now: unknown, answer: unknown): unknown {
  if (same(before, now)) return answer
  if (!hasFields(before) || !hasFields(now) || !hasFields(answer)) return now
  const fields = Object.keys({ ...now, ...answer })
  const merged = fields.map((field) => [field, newest(before[field], now[field], answer[field])] as const)
  return Object.fromEntries(merged.filter(([, value]) => value !== undefined))
}
