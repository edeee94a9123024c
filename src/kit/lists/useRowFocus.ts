import { onBeforeUpdate, onUpdated, type Ref } from 'vue'

/**
 * A row that goes, since what was pressed in it has worked, takes the focus with it, and the keyboard would begin anew at
 * the top of the page. It goes on in the row that has come to its place.
 */
export function useRowFocus(root: Readonly<Ref<HTMLElement | null>>, row = 'tbody > tr'): void {
  const rows = () => [...(root.value?.querySelectorAll(row) ?? [])]
  let place = -1
  onBeforeUpdate(() => {
    const focused = document.activeElement?.closest(row)
    place = focused ? rows().indexOf(focused) : -1
  })
  onUpdated(() => {
    if (place < 0 || document.activeElement !== document.body) return
    const next = rows()[Math.min(place, rows().length - 1)]
    const control = next?.querySelector<HTMLElement>('a, button') ?? root.value?.querySelector<HTMLElement>('input')
    control?.focus()
  })
}
