/*
 * Decides which edition the page shows and keeps the choice in localStorage for the next load. A
 * choice passes through setBranding into a ref, from which the key, its configuration and the
 * colours on the root element follow by themselves. What cannot follow within a running page is
 * left to loadStyles, which notes the first edition and loads the page afresh once another one
 * applies.
 */
import { defineStore } from 'pinia'
import { computed, ref, watchEffect } from 'vue'
import type { BrandingKey } from '@/core/editions/BrandingConfig'
import { brandingRegistry, isBrandingKey } from '@/core/editions/brandingRegistry'
import { errorReporter } from '@/core/notices/errorReporter'
import { loadPage } from '@/core/routing/loadPage'
import { settings } from '@/core/settings/settings'
import { me_id } from '@/models/people/me'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { allSent, keepUnsent } from '../unsent'

/** The edition of this build. */
export const DEFAULT_BRANDING: BrandingKey = isBrandingKey(settings.defaultBranding)
  ? settings.defaultBranding
  : 'FENRA'

interface Branded {
  app_branding?: string | null
}

/** Which edition the page shows. */
export const useSchoolBrandingStore = defineStore('schoolBranding', () => {
  /** what the phone app was built for; it outranks the school's */
  const nativeBranding = ref<string | null>(null)
  const localBranding = ref<string | null>(localStorage.getItem('app_branding'))
  const currentLoadedStyles = ref<BrandingKey | null>(null)

  const getBranding = computed<BrandingKey>(() => {
    // An unknown native key still hides the local one: with X and QOZ the result is the default,
    // not QOZ.
    const key = nativeBranding.value || localBranding.value
    return isBrandingKey(key) ? key : DEFAULT_BRANDING
  })
  const getBrandingConfig = computed(() => brandingRegistry[getBranding.value]())

  function setBranding({ app_branding }: Branded) {
    const key = isBrandingKey(app_branding) ? app_branding : DEFAULT_BRANDING
    localStorage.setItem('app_branding', key)
    localBranding.value = key
  }

  // Asks the bridge only while nothing is known; an answer of null is asked for again next time.
  async function loadNativeBranding() {
    nativeBranding.value ??= await nativeBridge.getBranding()
  }

  watchEffect(() => void (document.documentElement.dataset['colours'] = getBrandingConfig.value.colours))

  /** Title and icon of a page belong to its edition too, so that another one needs a fresh page. */
  async function loadStyles() {
    // Comes before the key is read, because a native edition outranks the school's and would
    // change the comparison below.
    await loadNativeBranding()
    const key = getBranding.value
    if (!currentLoadedStyles.value || currentLoadedStyles.value === key) {
      currentLoadedStyles.value = key
      return
    }
    // the user may have written already
    await allSent()
    // Waits for allSent first, so that a text which still got through is not kept as unsent.
    keepUnsent(me_id.value)
    loadPage(location.href)
  }

  // The choice is stored before loadStyles, since a fresh page reads it from there.
  async function saveBranding(school: Branded) {
    setBranding(school)
    errorReporter.setTag('branding', school.app_branding)
    await loadStyles()
  }

  return {
    nativeBranding,
    localBranding,
    currentLoadedStyles,
    getBranding,
    getBrandingConfig,
    setBranding,
    loadNativeBranding,
    loadStyles,
    saveBranding,
  }
})
