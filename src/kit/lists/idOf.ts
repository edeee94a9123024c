/** What tells one row of a list from another, if anything does. */
export function idOf(row: unknown): string | number | undefined {
  const { id, uuid } = (row ?? {}) as { id?: string | number | null; uuid?: string | number | null }
  return id ?? uuid ?? undefined
}
