import { nextTick, ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import type { AbsenceReply } from '@/api/replies/classbook'

/** The absence that a link wants to be opened, once the list has it. */
export function useSelectedAbsence(rows: () => readonly AbsenceReply[]) {
  const [route, router] = [useRoute(), useRouter()]
  const selected = ref<string>()
  watch(
    () => {
      const wanted = route.query['selectedAbsence']
      return rows().find(({ uuid }) => uuid === wanted)?.uuid
    },
    (uuid) => {
      if (!uuid) return
      selected.value = uuid
      // once: its row is drawn anew wherever the absence moves to when it is saved
      void nextTick(() => (selected.value = undefined))
      void router.replace({ query: {} })
    },
    { immediate: true },
  )
  return selected
}
