import { nextTick, ref, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import type { AbsenceReply } from '@/api/replies/classbook'

/** The absence that a link wants to be opened. `more` brings further rows, as long as it is not among them. */
export function useSelectedAbsence(rows: () => readonly AbsenceReply[], more?: () => Promise<void>) {
  const route = useRoute()
  const router = useRouter()
  const selected = ref<string>()
  watch(
    () => [route.query['selectedAbsence'], rows()] as const,
    ([wanted, found]) => {
      if (!wanted) return
      if (!found.some(({ uuid }) => uuid === wanted)) return void more?.()
      selected.value = String(wanted)
      // once: its row is drawn anew wherever the absence moves to when it is saved
      void nextTick(() => (selected.value = undefined))
      void router.replace({ query: {} })
    },
    { immediate: true },
  )
  return selected
}
