/** Something with a place in the grid. The grid hands it back as it is, so it may hold whatever else a screen needs. */
export interface GridItem {
  /** The pieces of what lasts for days share it. */
  id: number | string
  /** ISO week. What has none stands in every week. */
  week?: number
  /** 1 is Monday */
  weekday: number
  /** after midnight of its day */
  minutes_begins_at: number
  minutes_ends_at: number
  /** Stands above the day, where there is room for such. */
  isAllDay?: boolean
  /** how many days it lasts, counted from this one */
  daysDuration?: number
  /** its time as the school names it */
  time_begins_at?: number
  time_ends_at?: number
}

/** The minutes after midnight that each day shows. */
export interface TimeFrame {
  week_minutes_begins_at: number
  week_minutes_ends_at: number
}
