import { isField } from '@/core/utils/isField'
import { useListener } from '@/core/utils/useListener'
import { useShown } from '@/core/utils/useShown'

/** controls and windows that use the arrows themselves */
const others = '[role="menu"], [role="listbox"], [role="tablist"], [role="radiogroup"], [role="slider"], audio, video'

/** The left and right arrows on the whole page, as long as nothing else there needs them. */
export function useArrowKeys(press: (step: 1 | -1) => void): void {
  const isShown = useShown()
  useListener(window, 'keydown', (event) => {
    const { key, target, altKey, ctrlKey, metaKey, shiftKey } = event
    const step = ({ ArrowLeft: -1, ArrowRight: 1 } as const)[key]
    if (!step || !isShown.value || altKey || ctrlKey || metaKey || shiftKey || event.defaultPrevented) return
    if (isField(target) || (target instanceof Element && target.closest(others))) return
    if (document.querySelector('dialog[open], [role="dialog"]')) return
    press(step)
  })
}
