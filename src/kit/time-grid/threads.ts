import type { GridItem } from './item'

type Span = Pick<GridItem, 'minutes_begins_at' | 'minutes_ends_at'>

/** What stands side by side: threads from left to right, each with items one below the other. */
export type Group<Item> = Item[][]

/** What only touches does not overlap, but for a moment without length at either end of something. */
export function overlap(one: Span, other: Span): boolean {
  const begin = one.minutes_begins_at
  const end = one.minutes_ends_at
  const from = other.minutes_begins_at
  const to = other.minutes_ends_at
  return (
    (begin <= from && from < end) ||
    (begin < to && to <= end) ||
    (from <= begin && begin < to) ||
    (from < end && end <= to)
  )
}

const join = (spans: Span[]): Span => ({
  minutes_begins_at: Math.min(...spans.map((span) => span.minutes_begins_at)),
  minutes_ends_at: Math.max(...spans.map((span) => span.minutes_ends_at)),
})

/** Lays out the items of one day, so that none lies over another. The first come first stand at the left. */
export function calcGridThreadLayout<Item extends Span>(items: Item[]): Group<Item>[] {
  let groups: { span: Span; threads: Item[][] }[] = []
  for (const item of items) {
    const touched = groups.filter(({ span }) => overlap(span, item))
    const threads: Item[][] = []
    for (const group of touched)
      group.threads.forEach((thread, index) => (threads[index] = [...(threads[index] ?? []), ...thread]))
    const free = threads.find((thread) => !thread.some((other) => overlap(other, item)))
    if (free) free.push(item)
    else threads.push([item])
    const span = join([item, ...touched.map((group) => group.span)])
    groups = [...groups.filter((group) => !touched.includes(group)), { span, threads }]
  }
  return groups.map((group) => group.threads)
}
