/** A deep copy of plain data, such as servers send: dates become texts, and functions vanish. */
export const clone = <Data>(data: Data): Data =>
  data === undefined ? data : (JSON.parse(JSON.stringify(data)) as Data)

const byName = ([one]: [string, unknown], [other]: [string, unknown]) =>
  one.toLowerCase() < other.toLowerCase() ? -1 : 1

function normalised(value: unknown): unknown {
  if (!value || typeof value !== 'object') return value
  if (!Array.isArray(value))
    return Object.fromEntries(
      Object.entries(value)
        .sort(byName)
        .map(([name, field]) => [name, normalised(field)]),
    )
  const items = value as unknown[]
  return items.length && typeof items[0] !== 'object' ? [...items].sort() : items.map(normalised)
}

/** Whether two values say the same to a user: the order of fields, and of plain values in a list, does not count. */
export const sameInAnyOrder = (one: unknown, other: unknown): boolean =>
  JSON.stringify(normalised(one)) === JSON.stringify(normalised(other))
