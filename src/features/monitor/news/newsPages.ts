/** Puts as many cards on a page as it has room for. One that is higher than the page stands alone on it. */
export function newsPages<Item extends { id: number | null }>(
  items: readonly Item[],
  heightOf: (item: Item) => number,
  limit: number,
): Item[][] {
  const pages: Item[][] = [[]]
  let height = 0
  for (const item of items) {
    const own = heightOf(item)
    if (height + own >= limit && pages.at(-1)!.length) {
      pages.push([])
      height = 0
    }
    pages.at(-1)!.push(item)
    height += own
  }
  return pages
}
