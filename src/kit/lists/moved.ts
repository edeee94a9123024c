/** A list with one of its rows at another place. */
export function moved<Row>(rows: readonly Row[], from: number, to: number): Row[] {
  const sorted = [...rows]
  sorted.splice(to, 0, ...sorted.splice(from, 1))
  return sorted
}
