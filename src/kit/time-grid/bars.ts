import type { GridItem } from './item'

/** What stands in one line of a week, over one day or several. */
export interface Bar<Item> {
  line: number
  /** where it begins, counted from 0 */
  day: number
  days: number
  item?: Item
  /** In the place of an item: so many more found no room. */
  more?: number
}

/**
 * Places what lasts for whole days, and what stands in a month. The items come by the days of one week, each day with
 * all that goes on then. With a limit, the line after it says how many more a day has.
 */
export function placeBars<Item extends GridItem>(days: Item[][], limit = Infinity): Bar<Item>[] {
  if (limit < 0) return []
  const bars: Bar<Item>[] = []
  /** the day until which each line is taken */
  const taken: number[] = []
  const placedUntil = new Map<Item['id'], number>()

  days.forEach((items, day) => {
    const beginning = items.filter(({ id }) => (placedUntil.get(id) ?? -1) < day)
    const room = limit - taken.filter((until) => until >= day).length
    for (const item of beginning.slice(0, room)) {
      const free = taken.findIndex((until) => until < day)
      const line = free < 0 ? taken.length : free
      const length = Math.min(item.daysDuration || 1, days.length - day)
      taken[line] = day + length - 1
      placedUntil.set(item.id, taken[line])
      bars.push({ line, day, days: length, item })
    }
    const more = beginning.length - room
    if (more > 0) bars.push({ line: limit, day, days: 1, more })
  })
  return bars
}
