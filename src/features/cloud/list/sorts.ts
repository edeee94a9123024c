/** How the files of a folder can be sorted, as its address says it. */
export const sorts = [
  { by: 'name', dir: 'asc', icon: 'icon-name-ascending' },
  { by: 'name', dir: 'desc', icon: 'icon-name-descending' },
  { by: 'type', dir: 'asc', icon: 'icon-type-ascending' },
  { by: 'type', dir: 'desc', icon: 'icon-type-descending' },
  { by: 'size', dir: 'asc', icon: 'icon-size-ascending' },
  { by: 'size', dir: 'desc', icon: 'icon-size-descending' },
  { by: 'created_at', dir: 'desc', icon: 'icon-date-descending' },
  { by: 'created_at', dir: 'asc', icon: 'icon-date-ascending' },
] as const

export type FileSort = (typeof sorts)[number]

/** Anything else in the address gives the usual one. */
export const sortOf = (by: unknown, dir: unknown): FileSort =>
  sorts.find((sort) => sort.by === (by ?? 'name') && sort.dir === (dir ?? 'asc')) ?? sorts[0]
