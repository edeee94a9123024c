/*
 * Builds the configuration of each edition by spreading a common one, for partners or for the
 * platform, and replacing what differs. `brandingRegistry` holds functions, so a configuration and
 * its head tags are put together at each call. The spread is shallow: a nested group that is
 * replaced has to bring its other fields along, and one that is not replaced is the same object in
 * several editions, so nobody may write into it.
 */
import './colours.css'
import type { BrandingConfig, BrandingKey } from './BrandingConfig'
import { iconTags, ownIconTags, partnerConfig, phoneApp, platformAppStoreId, platformConfig } from './commonConfig'
import { defaultHeadTags, fenraHeadTags, headOf } from './headTags'
import { logos } from './logos'

/**
 * `platformConfig` takes over `login` unchanged, so editions of the platform can spread this one
 * too. It has a `management` of its own, with other values, so this one is for partners only.
 */
const { login, management } = partnerConfig
const platformIcons = () =>
  iconTags({
    appStoreId: platformAppStoreId,
    image: '/favicons/favicon_192x192.png',
    favicon: { rel: 'shortcut icon', href: '/favicon.ico' },
  })

const yax = (): BrandingConfig => ({
  ...partnerConfig,
  app_name: 'Yax Messenger',
  colours: 'yax',
  meta: ownIconTags('yax', '1000000002'),
  logos: { logo: logos.YAX },
  search: { queries: { branding: 'YAX' } },
  start: { ...partnerConfig.start, description: 'branding.yax.start.description' },
  management: { ...management, additional_content: { infos: 'branding.yax.management.additional_content.infos' } },
  native: phoneApp('yax', 'Yax Messenger'),
})

const qoz = (): BrandingConfig => ({
  ...partnerConfig,
  app_name: 'Qozanta',
  colours: 'qoz',
  meta: ownIconTags('qoz', '1000000003'),
  logos: { logo: logos.QOZ },
  search: { queries: { branding: 'QOZ' } },
  management: { ...management, additional_content: { infos: 'branding.qoz.management.additional_content.infos' } },
  onboarding: { help_videos: false },
  native: phoneApp('qoz', 'Qoz'),
})

/**
 * Only the favicon comes from the edition's folder; the picture for sharing is the platform's,
 * which is why `ownIconTags` does not fit.
 */
const drux = (): BrandingConfig => ({
  ...partnerConfig,
  colours: 'drux',
  meta: iconTags({
    appStoreId: '1000000004',
    image: '/favicons/favicon_192x192.png',
    favicon: { rel: 'shortcut icon', href: '/brandings/drux/favicons/favicon-16x16.png', type: 'image/png' },
  }),
  logos: { logo: logos.DRUX },
  search: { queries: { branding: 'DRUX' } },
  start: { ...partnerConfig.start, description: 'branding.drux.start.description' },
  management: { ...management, additional_content: { infos: 'branding.drux.management.additional_content.infos' } },
  native: phoneApp('drux', 'Drux Pflege'),
})

/**
 * Uses the colours of `yax`, so a change to those shows in both editions. Its phone app opens a
 * host of its own, which also takes the place of the platform's in `allowNavigation`.
 */
const fenra = (): BrandingConfig => ({
  ...partnerConfig,
  app_name: 'FENRA Duvozav',
  colours: 'yax',
  meta: headOf(fenraHeadTags(), 'image/png'),
  logos: { logo: logos.FENRA },
  search: { queries: { branding: 'FENRA' } },
  start: {
    description: 'branding.fenra.start.description',
    image: 'brandings/fenra/start/fenra-start-logo.svg',
    show_more: false,
  },
  management: {
    ...management,
    statistics: { show_gift: true },
    additional_content: { infos: 'branding.fenra.management.additional_content.infos' },
  },
  ui: { show_hint_cards: false },
  login: {
    ...login,
    registration_code: false,
    kivoLoginDefaultExpanded: true,
    form: { inline_reset_password: false },
  },
  native: phoneApp('fenra', 'FENRA Duvozav', 'fenra.kivo.example'),
})

/**
 * The tags are taken apart to put a second icon behind the first. Folder and colours are called
 * `varidon`, but the app's word is `varidon-kivo`, which gives the package name
 * `example.kivo.varidon_kivo`.
 */
const varidon = (): BrandingConfig => {
  const { meta, link } = ownIconTags('varidon', '1000000006')
  return {
    ...partnerConfig,
    app_name: 'Varidon-Kivo',
    colours: 'varidon',
    meta: {
      meta,
      link: [...link, { rel: 'icon', href: '/brandings/varidon/favicons/favicon.ico', type: 'image/x-icon' }],
    },
    logos: { logo: logos['VARIDON-KIVO'] },
    search: { queries: { branding: 'VARIDON-KIVO' } },
    management: {
      ...management,
      additional_content: { infos: 'branding["varidon-kivo"].management.additional_content.infos' },
    },
    native: phoneApp('varidon-kivo', 'Varidon-Kivo'),
  }
}

/**
 * Without a store number `iconTags` leaves out the `apple-itunes-app` tag.
 */
const qelm = (): BrandingConfig => ({
  ...partnerConfig,
  app_name: 'Qelm Portal',
  colours: 'qelm',
  meta: ownIconTags('qelm'),
  logos: { logo: logos.QELM },
  search: { queries: { branding: null } },
  onboarding: { help_videos: false },
})

const solvantix = (): BrandingConfig => ({
  ...platformConfig,
  app_name: 'Solvantix',
  colours: 'solvantix',
  meta: platformIcons(),
  logos: { logo: logos.SOLVANTIX },
  search: { queries: { branding: 'SOLVANTIX' } },
  login: { ...login, openSSOInPopUp: true },
})

/**
 * Spreading `login` first keeps `kivoLoginDefaultExpanded` at false; `form` is replaced as a
 * whole.
 */
const virmo = (): BrandingConfig => ({
  ...platformConfig,
  app_name: 'Virmo',
  colours: 'virmo',
  meta: platformIcons(),
  logos: { logo: logos.VIRMO },
  search: { queries: { branding: 'VIRMO' } },
  keepAlivePing: true,
  login: {
    ...login,
    registration_code: false,
    hideKivoLoginDefault: true,
    openSSOInPopUp: true,
    form: { inline_reset_password: false },
  },
})

const kivo = (): BrandingConfig => ({
  ...platformConfig,
  app_name: 'Kivo',
  colours: 'kivo',
  meta: headOf(defaultHeadTags()),
  logos: { logo: logos.DEFAULT },
  search: { queries: { branding: null } },
  native: phoneApp('kivo', 'Kivo'),
})

/** All editions, in the order in which they are offered. */
export const brandingRegistry: Record<BrandingKey, () => BrandingConfig> = {
  YAX: yax,
  QOZ: qoz,
  DRUX: drux,
  FENRA: fenra,
  'VARIDON-KIVO': varidon,
  QELM: qelm,
  SOLVANTIX: solvantix,
  VIRMO: virmo,
  DEFAULT: kivo,
}

/**
 * `Object.hasOwn` refuses inherited names such as `toString`, which `in` would accept. Case
 * counts: `YAX` passes, `yax` does not.
 */
export const isBrandingKey = (key: unknown): key is BrandingKey =>
  typeof key === 'string' && Object.hasOwn(brandingRegistry, key)
