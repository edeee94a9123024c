import { sameInAnyOrder } from './data'

type Fields = Record<string, unknown>
/** A moment, for instance, has an inside that nobody may mix. */
const hasFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && value.valueOf() === value
/** A list of plain values, such as ids: each person changes his part of it. */
const isSet = (value: unknown): value is unknown[] =>
  Array.isArray(value) && value.every((item) => Object(item) !== item)

/**
 * What somebody has written, put onto a record that others have changed since: what he has changed is as he wrote it, all
 * else as they did. `isDisputed` where both changed the same, each in another way: his word stands.
 */
export function join<Data>(written: Data, before: Data, now: Data): { data: Data; isDisputed: boolean } {
  let isDisputed = false
  function joined(mine: unknown, old: unknown, theirs: unknown): unknown {
    // an answer need not name every field
    if (theirs === undefined) return mine
    if (hasFields(mine) && hasFields(old) && hasFields(theirs)) {
      const names = Object.keys({ ...mine, ...theirs })
      return Object.fromEntries(names.map((name) => [name, joined(mine[name], old[name], theirs[name])]))
    }
    if (sameInAnyOrder(mine, old)) return theirs
    if (sameInAnyOrder(theirs, old) || sameInAnyOrder(theirs, mine)) return mine
    if (isSet(mine) && isSet(old) && isSet(theirs))
      return [
        ...theirs.filter((item) => mine.includes(item) || !old.includes(item)),
        ...mine.filter((item) => !old.includes(item) && !theirs.includes(item)),
      ]
    isDisputed = true
    return mine
  }
  return { data: joined(written, before, now) as Data, isDisputed }
}
