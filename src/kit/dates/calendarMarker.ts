/** Something to see on days of the calendar. */
export interface CalendarMarker {
  key?: string
  /** name of a colour */
  dot?: string
  highlight?: { color?: string; class?: string }
  /** as "YYYY-MM-DD" */
  dates: string | Date | (string | Date)[]
  popover?: { label?: string; placement?: string; positionFixed?: string }
}

export interface CalendarPage {
  /** from 1 */
  month: number
  year: number
}
