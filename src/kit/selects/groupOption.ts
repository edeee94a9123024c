export interface GroupOption {
  name: string
  uuid?: string
  /** names an option that has no `uuid` */
  id?: string | number
  hidden?: boolean
}
export type GroupValue = string | number
