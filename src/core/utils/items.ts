type Named<Item> = keyof Item

const same =
  <Item>(key: Named<Item>, value: unknown) =>
  (item: Item) =>
    item[key] === value

/** The list with the new item in the place of the old one, or at the end. */
export function replaceItem<Item>(list: readonly Item[], item: Item, old: Item, key = 'id' as Named<Item>): Item[] {
  const index = list.findIndex(same(key, old[key]))
  return index < 0 ? [...list, item] : [...list.slice(0, index), item, ...list.slice(index + 1)]
}

/** The list with the present state of one or several of its items; those it lacks come at the end. */
export const updateItem = <Item>(list: readonly Item[], items: Item | readonly Item[], key = 'id' as Named<Item>) =>
  [items].flat().reduce<Item[]>((all, item) => replaceItem(all, item as Item, item as Item, key), [...list])

export const deleteItem = <Item>(list: readonly Item[], value: unknown, key = 'id' as Named<Item>): Item[] =>
  list.filter((item) => !same(key, value)(item))
