/*
 * Holds the defaults from which editions are built, and the helpers for their icons and phone
 * apps. `platformConfig` is itself the partner's configuration with some groups replaced, so a
 * change to `partnerConfig` reaches both kinds unless it is overridden. `ownIconTags` only fills
 * in paths and leaves the tags to `iconTags`.
 */
import type { BrandingConfig, HeadTags } from './BrandingConfig'

/**
 * What is left out here has no default: the compiler demands it of each edition, except for the
 * optional `app_name` and `native`.
 */
type Common = Omit<BrandingConfig, 'app_name' | 'colours' | 'meta' | 'logos' | 'search' | 'native'>

/** What an edition of a partner does unless it says otherwise. */
export const partnerConfig: Common = {
  start: { description: 'public.start.security', image: false, show_more: false },
  management: {
    show_kivo_logo: false,
    statistics: { show_gift: false },
    additional_content: { infos: 'management.additional_content.infos' },
  },
  ui: { show_hint_cards: true },
  settings: { notifications: { email_newsletter: false } },
  dataProtection: { show_go_to_kivo_website: false },
  onboarding: { help_videos: true },
  keepAlivePing: false,
  login: {
    registration_code: true,
    kivoLoginDefaultExpanded: false,
    form: { inline_reset_password: true },
  },
}

/** What an edition does that shows itself as a part of the platform. */
export const platformConfig: Common = {
  ...partnerConfig,
  start: {
    description: 'public.start.security',
    image: 'brandings/default/start/kivo-start-image.jpg',
    show_more: true,
  },
  management: { ...partnerConfig.management, show_kivo_logo: true, statistics: { show_gift: true } },
  dataProtection: { show_go_to_kivo_website: true },
}

export const platformAppStoreId = '1000000001'

interface Icons {
  appStoreId?: string
  /** shown where the page is shared */
  image: string
  favicon: HeadTags['link'][number]
}

/**
 * An edition without a store number gets no `apple-itunes-app` tag, instead of one with an empty
 * number.
 */
export const iconTags = ({ appStoreId, image, favicon }: Icons): HeadTags => ({
  meta: [
    ...(appStoreId ? [{ name: 'apple-itunes-app', content: `app-id=${appStoreId}` }] : []),
    { name: 'og:image', content: image },
    { name: 'twitter:image', content: image },
  ],
  link: [favicon],
})

/** The icons of an edition that has a folder of its own for them. */
export const ownIconTags = (folder: string, appStoreId?: string) =>
  iconTags({
    appStoreId,
    image: `/brandings/${folder}/favicons/favicon-192x192.png`,
    favicon: { rel: 'shortcut icon', href: `/brandings/${folder}/favicons/favicon-32x32.png`, type: 'image/png' },
  })

const platformHost = 'app.kivo.example'

/**
 * Package names allow no hyphen, so `varidon-kivo` becomes `example.kivo.varidon_kivo`, while
 * flavor and scheme keep the word as it is. `replace` with a string changes the first hyphen only.
 * A `host` that is given replaces the platform's in both `allowNavigation` and `defaultUrl`.
 */
export const phoneApp = (word: string, appName: string, host = platformHost): BrandingConfig['native'] => ({
  allowNavigation: ['*.dev.kivo.example', '*.staging.kivo.example', host],
  appName,
  packageName: `example.kivo.${word.replace('-', '_')}`,
  defaultUrl: `https://${host}`,
  android: { flavor: word },
  ios: { Scheme: word },
})
