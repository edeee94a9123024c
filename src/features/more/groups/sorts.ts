/** How a list of groups can be sorted, as its address says it. */
export const sorts = [
  { by: 'name', dir: 'asc', icon: 'icon-arrow-down-o' },
  { by: 'name', dir: 'desc', icon: 'icon-arrow-down-o' },
  { by: 'activity_at', dir: 'asc', icon: 'icon-clock-o' },
  { by: 'activity_at', dir: 'desc', icon: 'icon-clock-o' },
] as const

export type Sort = (typeof sorts)[number]

/** Anything else in the address gives the usual one. */
export const sortOf = (by: unknown, dir: unknown): Sort =>
  sorts.find((sort) => sort.by === (by ?? 'activity_at') && sort.dir === (dir ?? 'asc')) ?? sorts[2]
