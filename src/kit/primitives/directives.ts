import type { Directive } from 'vue'
import { nativeBridge } from '@/native/bridge/nativeBridge'

const vibrate = () => void nativeBridge.hapticsImpact()

/** The directives of every template. */
export const directives = {
  focus: { mounted: (element: HTMLElement) => element.focus() },
  hapticFeedback: {
    beforeMount: (element: HTMLElement) => element.addEventListener('click', vibrate),
    unmounted: (element: HTMLElement) => element.removeEventListener('click', vibrate),
  },
} satisfies Record<string, Directive>
