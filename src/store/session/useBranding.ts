import { storeToRefs } from 'pinia'
import type { BrandingKey } from '@/core/editions/BrandingConfig'
import { brandingRegistry } from '@/core/editions/brandingRegistry'
import { DEFAULT_BRANDING, useSchoolBrandingStore } from './schoolBranding'

const publicPath = '/'
const brandingKeys = Object.keys(brandingRegistry) as BrandingKey[]
/** The address of a picture that a configuration names. */
const getImage = (path: string) => publicPath + path

/** The page's edition, for components. */
export function useBranding() {
  const { getBranding, getBrandingConfig } = storeToRefs(useSchoolBrandingStore())

  /** An address of this application that opens in the same edition, or in another one. */
  function getBrandedUrl(address = publicPath, key?: string): string {
    const url = new URL(address, location.origin)
    if (getBranding.value !== DEFAULT_BRANDING) url.searchParams.set('branding', key ?? getBranding.value)
    return url.href
  }

  return { publicPath, branding: getBranding, brandingConfig: getBrandingConfig, brandingKeys, getImage, getBrandedUrl }
}
