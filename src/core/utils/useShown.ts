import { onActivated, onDeactivated, ref, type Ref } from 'vue'

/** Whether a screen that is kept alive is the one that is seen. */
export function useShown(): Readonly<Ref<boolean>> {
  const isShown = ref(true)
  onActivated(() => (isShown.value = true))
  onDeactivated(() => (isShown.value = false))
  return isShown
}
