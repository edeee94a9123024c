/*
 * Keeps the chosen uuids in a set that is replaced as a whole at each change, because a shallowRef
 * does not notice changes inside it.
 */
import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import type { CloudFile } from '@/models/cloud/files'

/** Which of the files that show are chosen. What no longer shows is not chosen either: nobody deletes unseen. */
export function useFileSelection(rows: Readonly<Ref<readonly CloudFile[]>>) {
  const isSelecting = ref(false)
  const chosen = shallowRef<ReadonlySet<string>>(new Set())
  const chosenFiles = computed(() => rows.value.filter(({ uuid }) => chosen.value.has(uuid)))

  watch(
    rows,
    () => {
      // With three chosen and one of them gone from the rows, 3 > 2 drops the missing uuid. Being
      // synchronous, this leaves no moment with a stale choice.
      if (chosen.value.size > chosenFiles.value.length) choose(chosenFiles.value)
    },
    { flush: 'sync' },
  )

  const choose = (files: readonly CloudFile[]) => void (chosen.value = new Set(files.map(({ uuid }) => uuid)))

  function toggle(uuid: string) {
    const next = new Set(chosen.value)
    if (!next.delete(uuid)) next.add(uuid)
    chosen.value = next
  }
  // Comparing counts is enough, as the chosen ones are kept to uuids among the rows.
  const toggleAll = () => choose(chosen.value.size === rows.value.length ? [] : rows.value)

  function toggleMode(on = !isSelecting.value) {
    isSelecting.value = on
    choose([])
  }

  return { isSelecting, chosen, chosenFiles, toggle, toggleAll, toggleMode }
}
