type Text = string | null

/** An offer that a school can add to its links. */
export interface PartnerReply {
  uuid: string
  title: Text
  subtitle?: Text
  company_name?: Text
  /** why one wants it, in one line */
  pitch?: Text
  /** addresses of pictures */
  icon?: Text
  image?: Text
  description?: Text
  privacy_text?: Text
  privacy_url?: Text
  privacy_option_0?: Text
  privacy_option_1?: Text
  privacy_option_2?: Text
  privacy_option_3?: Text
  /** the link that the school gets */
  link_url?: Text
  link_description?: Text
  link_color?: Text
  /** for the school of the one who asks */
  meta?: {
    is_active?: boolean
    activated_by?: Text
    activated_at?: Text
    visibility_subtitle?: Text
  } | null
}
