import type { Key } from '@/core/text/keys'

export type BrandingKey = 'YAX' | 'QOZ' | 'DRUX' | 'FENRA' | 'VARIDON-KIVO' | 'QELM' | 'SOLVANTIX' | 'VIRMO' | 'DEFAULT'

export interface HeadTags {
  meta: { name: string; content: string }[]
  link: { rel: string; href: string; type?: string }[]
}

/** What an edition of the application decides. Pictures are given by their path below the application's root. */
export interface BrandingConfig {
  app_name?: string
  /** the name of its colours in `colours.css`, which outrank those of the kit */
  colours: string
  meta: HeadTags
  logos: { logo: string }
  /** narrows the search for schools that are not on the platform yet */
  search: { queries: { branding: BrandingKey | null } }
  start: { description: Key; image: string | false; show_more: boolean }
  management: {
    show_kivo_logo: boolean
    /** the card that invites the school to share its statistics */
    statistics: { show_gift: boolean }
    /** path of the list of sections on the page with material */
    additional_content: { infos: string }
  }
  ui: { show_hint_cards: boolean }
  settings: { notifications: { email_newsletter: boolean } }
  dataProtection: { show_go_to_kivo_website: boolean }
  onboarding: { help_videos: boolean }
  /** A sign-in ends when the browser was closed for a minute. */
  keepAlivePing: boolean
  login: {
    registration_code: boolean
    /** hides the password form at schools with an identity provider */
    hideKivoLoginDefault?: boolean
    kivoLoginDefaultExpanded: boolean
    openSSOInPopUp?: boolean
    form: { inline_reset_password: boolean }
  }
  /** the edition's own phone app, for those who build it */
  native?: {
    allowNavigation: string[]
    appName: string
    packageName: string
    defaultUrl: string
    android: { flavor: string }
    ios: { Scheme: string }
  }
}
