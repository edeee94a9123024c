import type { ConfigType } from 'dayjs'
import { dayjs } from './dates'

interface Range {
  beginsAt?: ConfigType
  endsAt?: ConfigType
}

const overlap = (one: Range, other: Range | undefined) =>
  Boolean(one.beginsAt && one.endsAt && other?.beginsAt && other.endsAt) &&
  !dayjs(one.beginsAt).isAfter(other!.endsAt) &&
  !dayjs(one.endsAt).isBefore(other!.beginsAt)

/** Whether a range of the first list touches a later one of the second. With one list twice: whether any two do. */
export const overlappingDateRanges = (first: readonly Range[] = [], second: readonly Range[] = []): boolean =>
  first.length === second.length &&
  first.some((range, index) => second.slice(index + 1).some((other) => overlap(range, other)))
