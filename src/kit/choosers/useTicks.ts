import { computed, type Ref } from 'vue'

/** The rows of a list that are ticked, in the order in which they were chosen. */
export function useTicks<Row extends { id: number }>(chosen: Ref<readonly Row[]>) {
  const chosenIds = computed(() => new Set(chosen.value.map(({ id }) => id)))
  function toggle(row: Row): void {
    chosen.value = chosenIds.value.has(row.id) ? chosen.value.filter(({ id }) => id !== row.id) : [...chosen.value, row]
  }
  return { chosenIds, toggle }
}
