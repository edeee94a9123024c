import { computed } from 'vue'
import { mySchool } from '@/models/people/me'
import { useRootStore } from '@/store/session/root'

/** Some schools let their people write to the makers. */
export function useSupportContact() {
  const root = useRootStore()
  const canContactSupport = computed(() => {
    const properties = mySchool.value?.properties ?? root.school?.properties
    return Boolean(Number(properties?.['kivo_contact.support.enabled']))
  })
  return { canContactSupport }
}
