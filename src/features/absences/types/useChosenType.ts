import { computed, ref, shallowRef } from 'vue'
import type { AbsenceTypeReply } from '@/api/replies/classbook'
import { defaultTypeOf } from '../shared/absenceTypes'

/**
 * The type that a form shows. Until somebody chooses one it follows the category, which may follow what was entered. A
 * type that only stands in for a missing one does not.
 */
export function useChosenType(types: readonly AbsenceTypeReply[], category: () => string, usual: string) {
  const first = defaultTypeOf(types, usual)
  const chosen = shallowRef(first?.category === usual ? undefined : first)
  const isChoosing = ref(false)
  return {
    type: computed(() => chosen.value ?? defaultTypeOf(types, category())),
    isChoosing,
    choose: (type: AbsenceTypeReply) => {
      chosen.value = type
      isChoosing.value = false
    },
  }
}
