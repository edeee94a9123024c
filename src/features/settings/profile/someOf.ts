/** The first of several names, and how many others there are. */
export const someOf = (entries: readonly { name: string }[], nothing: string) =>
  entries.length > 1 ? `${entries[0]!.name} +${entries.length - 1}` : (entries[0]?.name ?? nothing)
