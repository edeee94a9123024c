type Cell = string | number | boolean | null | undefined

export interface Column<Row> {
  /** names the slot `cell-…` that may draw the cells, and the field that they show without one */
  key: string
  label: string
  /** The cells say it themselves, such as buttons: only those who don't see them hear it. */
  hidesLabel?: true
  /** what the cells show, when that is no field of the row */
  text?: (row: Row) => Cell
  /** Its heading sorts the rows by what the cells show, or by this. */
  sort?: true | ((row: Row) => Cell)
  /** The rows are sorted by this column at first. */
  sorted?: 'up' | 'down'
  /** stands at the right edge, as actions do */
  atEnd?: boolean
}

export interface Sorting {
  key: string
  direction: 'up' | 'down'
}

export const textOf = <Row>({ key, text }: Column<Row>, row: Row): Cell =>
  text ? text(row) : (row as Record<string, Cell>)[key]

/** Sorts as people do: "7b" before "10a", "Ämter" before "Bus". Rows without a value come last. */
export function sortRows<Row>(rows: readonly Row[], column: Column<Row>, direction: 'up' | 'down'): Row[] {
  const { compare } = new Intl.Collator(document.documentElement.lang || 'de', { numeric: true })
  const sign = direction === 'up' ? 1 : -1
  const valued = rows.map((row) => ({
    row,
    value: typeof column.sort === 'function' ? column.sort(row) : textOf(column, row),
  }))
  const isEmpty = (value: Cell) => value === null || value === undefined || value === ''
  valued.sort(({ value: a }, { value: b }) => {
    if (isEmpty(a) || isEmpty(b)) return Number(isEmpty(a)) - Number(isEmpty(b))
    return sign * (typeof a === 'number' && typeof b === 'number' ? a - b : compare(String(a), String(b)))
  })
  return valued.map(({ row }) => row)
}
