import type { BrandingKey } from './BrandingConfig'

/** The logo of each edition, which the build needs too. */
export const logos: Record<BrandingKey, string> = {
  YAX: 'brandings/yax/logo/yax-logo.svg',
  QOZ: 'brandings/qoz/logo/qoz-logo.svg',
  DRUX: 'brandings/drux/logo/drux-logo.svg',
  FENRA: 'brandings/fenra/logo/fenra-logo.svg',
  'VARIDON-KIVO': 'brandings/varidon/logo/logo.svg',
  QELM: 'brandings/qelm/logo/qelm-logo.svg',
  SOLVANTIX: 'brandings/default/logo/kivo-logo.svg',
  VIRMO: 'brandings/virmo/logo/kivo-messenger-logo.svg',
  DEFAULT: 'brandings/default/logo/kivo-logo.svg',
}
