import { getCurrentInstance, nextTick, onMounted } from 'vue'

/** The first select of a step takes the focus, so that one can go on typing. */
export function useFocusedSelect(): void {
  const instance = getCurrentInstance()
  onMounted(async () => {
    await nextTick()
    const root = instance?.vnode.el?.parentElement as HTMLElement | null | undefined
    root?.querySelector<HTMLElement>('[role=combobox]')?.focus({ preventScroll: true })
  })
}
