import { clone, compare } from '@/core/utils/data'

type Fields = Record<string, unknown>
const hasFields = (value: unknown): value is Fields => Object(value) === value && !Array.isArray(value)

function joined(written: unknown, before: unknown, now: unknown): unknown {
  if (!hasFields(written) || !hasFields(before) || !hasFields(now)) return compare(written, before) ? now : written
  const names = Object.keys({ ...written, ...now })
  return Object.fromEntries(names.map((name) => [name, joined(written[name], before[name], now[name])]))
}

/**
 * The copy of a record in a form, once the record is another one than before: what somebody has changed stays as he wrote
 * it, all else is as the record has it now.
 */
export const follow = <Data>(written: Data, before: Data, now: Data): Data =>
  clone(joined(written, before, now) as Data)
