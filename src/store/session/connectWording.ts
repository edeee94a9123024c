import { watch } from 'vue'
import { wording } from '@/core/text/texts'
import { me } from '@/models/people/me'
import { schoolOf } from '@/models/people/users'
import { useRootStore } from './root'
import { useSchoolBrandingStore } from './schoolBranding'

/** Lets the texts name the product, the school and its people as its edition and kind of school do. */
export function connectWording(): void {
  const [root, branding] = [useRootStore(), useSchoolBrandingStore()]
  const school = () => (me.value && schoolOf(me.value)) ?? root.school
  watch(
    [() => branding.getBranding, () => school()?.type?.key],
    ([edition, type]) => (wording.value = { edition, school: type?.toUpperCase() ?? 'DEFAULT' }),
    { immediate: true, flush: 'sync' },
  )
}
