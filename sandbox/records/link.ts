/** A link of a school, with who sees it in `filters`. */
export interface SchoolLink {
  uuid: string
  school_id: number
  partner_uuid: string | null
  name: string
  description: string
  link: string
  color: string
  filters: string[]
  order: number
  clicks: number
}
