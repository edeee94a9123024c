import { defineStore } from 'pinia'
import { computed, ref, watch } from 'vue'
import type { BrandingKey } from '@/core/editions/BrandingConfig'
import { brandingRegistry, isBrandingKey } from '@/core/editions/brandingRegistry'
import { errorReporter } from '@/core/notices/errorReporter'
import { settings } from '@/core/settings/settings'
import { wording } from '@/core/text/texts'
import { chosenSchool } from '@/models/people/chosenSchool'
import { mySchool } from '@/models/people/me'
import { getBranding as getNativeBranding } from '@/native/bridge/shell'

export const DEFAULT_BRANDING: BrandingKey = isBrandingKey(settings.defaultBranding) ? settings.defaultBranding : 'FENRA'

interface Branded {
  app_branding?: string | null
}

/** Which edition the page shows. */
export const useSchoolBrandingStore = defineStore('schoolBranding', () => {
  /** what the phone app was built for; nothing outranks it */
  const nativeBranding = ref<string | null>(null)
  const localBranding = ref<string | null>(null)
  const currentLoadedStyles = ref<BrandingKey | null>(null)

  const getBranding = computed<BrandingKey>(() => {
    const key = nativeBranding.value || localBranding.value || localStorage.getItem('app_branding')
    return isBrandingKey(key) ? key : DEFAULT_BRANDING
  })
  const getBrandingConfig = computed(() => brandingRegistry[getBranding.value]())

  function SET_BRANDING({ app_branding }: Branded) {
    const key = isBrandingKey(app_branding) ? app_branding : DEFAULT_BRANDING
    localStorage.setItem('app_branding', key)
    localBranding.value = key
  }

  async function loadNativeBranding() {
    nativeBranding.value ??= await getNativeBranding()
  }

  /** An edition's colours can only be added to a page; for those of another edition it starts afresh. */
  async function loadStyles() {
    await loadNativeBranding()
    const key = getBranding.value
    if (currentLoadedStyles.value === key) return
    if (currentLoadedStyles.value) return location.reload()
    await getBrandingConfig.value.styles.load()
    currentLoadedStyles.value = key
  }

  async function saveBranding(school: Branded) {
    SET_BRANDING(school)
    errorReporter.setTag('branding', school.app_branding)
    await loadStyles()
  }

  // texts name the product, the school and its people in the words of the edition and the kind of school
  watch(
    [getBranding, () => (mySchool.value ?? chosenSchool.value)?.type?.key],
    ([edition, type]) => (wording.value = { edition, school: type?.toUpperCase() ?? 'DEFAULT' }),
    { immediate: true, flush: 'sync' },
  )

  return {
    nativeBranding,
    localBranding,
    currentLoadedStyles,
    getBranding,
    getBrandingConfig,
    SET_BRANDING,
    loadNativeBranding,
    loadStyles,
    saveBranding,
  }
})
