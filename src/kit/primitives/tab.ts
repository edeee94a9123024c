/** A tab as `KTabHeader` wants it. */
export interface Tab {
  /** unique in its row; the panel has it too */
  id: string
  text: string
}
