import { getCurrentInstance, nextTick, onMounted } from 'vue'

/** What has `autofocus` takes the focus with each step, so that one can go on typing. A window does so only as it opens. */
export function useAutofocus(): void {
  const instance = getCurrentInstance()
  onMounted(async () => {
    await nextTick()
    const root = instance?.vnode.el?.parentElement as HTMLElement | null | undefined
    root?.querySelector<HTMLElement>('[autofocus]')?.focus({ preventScroll: true })
  })
}
