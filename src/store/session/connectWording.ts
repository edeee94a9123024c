import { watch } from 'vue'
import { wording } from '@/core/text/texts'
import { mySchool } from '@/models/people/me'
import { useRootStore } from './root'
import { useSchoolBrandingStore } from './schoolBranding'

/** Lets the texts name the product, the school and its people as its edition and kind of school do. */
export function connectWording(): void {
  const root = useRootStore()
  const branding = useSchoolBrandingStore()
  watch(
    [() => branding.getBranding, () => (mySchool.value ?? root.school)?.type?.key],
    ([edition, type]) => (wording.value = { edition, school: type?.toUpperCase() ?? 'DEFAULT' }),
    { immediate: true, flush: 'sync' },
  )
}
