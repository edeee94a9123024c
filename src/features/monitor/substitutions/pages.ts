import type { Row } from './rows'

/** A card, or a table, with some rows of one day. */
export interface Block {
  title: string
  rows: Row[]
}

export interface Heights {
  /** of each row by its key, in pixels */
  rows: ReadonlyMap<string, number>
  /** of a block without rows */
  head: number
}

/**
 * Puts rows into blocks, and these into pages that are less than `limit` high: nobody scrolls a display. A card holds one
 * group, and goes on under the same title on the next page.
 */
export function pagesOf(rows: readonly Row[], { rows: heights, head }: Heights, limit: number, isTable: boolean) {
  const pages: Block[][] = []
  if (!heights.size) return pages
  let page: Block[] = []
  let block: Block | undefined
  let height = head
  for (const row of rows) {
    const own = heights.get(row.intern_id) ?? 0
    const isNew: boolean = !isTable && !!block && block.title !== row.groupBy
    const next = height + own + (isNew ? head : 0)
    const fits = next < limit
    if (block && (isNew || !fits)) {
      page.push(block)
      block = undefined
    }
    // a row that is higher than a page stands alone on one
    if (!fits) {
      if (page.length) pages.push(page)
      page = []
    }
    block ??= { title: row.groupBy, rows: [] }
    block.rows.push(row)
    height = fits ? next : head + own
  }
  if (block) page.push(block)
  if (page.length) pages.push(page)
  return pages
}
