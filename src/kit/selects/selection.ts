type Option = Record<string, unknown>

const each = (value: unknown, turn: (value: unknown) => unknown) =>
  Array.isArray(value) ? value.map(turn) : turn(value)

const find = (options: readonly object[], key: string, value: unknown) =>
  options.find((option) => (option as Option)[key] === value)

/** The options behind what a screen holds, which may be only their keys. An option that has gone is left out. */
export function toOptions(value: unknown, options: readonly object[], key?: string) {
  const found = each(value, (one) =>
    key && (typeof one === 'string' || typeof one === 'number') ? (find(options, key, one) ?? null) : one,
  )
  return Array.isArray(found) ? found.filter((one) => one !== null) : found
}

/** What a screen wants to hear of the chosen options. */
export function fromOptions<Value>(chosen: unknown, options: readonly object[], key?: string): Value {
  const keyOf = (option: unknown) => {
    const wanted = (option as Option)[key!]
    return find(options, key!, wanted) ? wanted : null
  }
  if (chosen === null || chosen === undefined || chosen === '') return null as Value
  return (key ? each(chosen, keyOf) : chosen) as Value
}
