/** Messages in one piece of the list, at most. */
const most = 40

/**
 * Cuts a long list into pieces that stay the same while the list grows at both ends, so that a change draws and lays
 * out the piece in which it is.
 */
export function createPieces<Item extends { uuid: string }>() {
  let known = new Map<string, Item[]>()

  return (items: readonly Item[]): Item[][] => {
    const pieces: Item[][] = []
    for (const item of items) {
      const last = pieces.at(-1)
      if (!last || last.length === most || known.has(item.uuid)) pieces.push([item])
      else last.push(item)
    }
    const kept = pieces.map((piece) => {
      const old = known.get(piece[0]!.uuid)
      return old?.length === piece.length && old.every((item, index) => item === piece[index]) ? old : piece
    })
    known = new Map(kept.map((piece) => [piece[0]!.uuid, piece]))
    return kept
  }
}
