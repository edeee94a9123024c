/** What a parent can ask of `MonitorSlides`. */
export interface Carousel {
  /** Goes one page on. Says whether there was one. */
  next: () => boolean
  /** Goes to the first page, in the given milliseconds. */
  begin: (speed?: number) => void
}
