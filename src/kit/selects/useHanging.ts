/*
 * Keeps a panel placed against a field in fixed coordinates. Once mounted, `autoUpdate` runs
 * `place`, whose middleware also sizes the panel before the position is written, so the panel has
 * to be rendered by then.
 */
import { autoUpdate, computePosition, flip, offset, shift, size } from '@floating-ui/dom'
import { onMounted, onScopeDispose, type Ref } from 'vue'

/** Hangs a panel below its field, or above where there is more room, and follows it while the page moves. */
export function useHanging(panel: Ref<HTMLElement | null>, field: HTMLElement): void {
  const room = size({
    padding: 8,
    apply: ({ rects, availableHeight, elements }) => {
      elements.floating.style.width = `${Math.max(rects.reference.width, 160)}px`
      elements.floating.style.setProperty('--room', `${Math.max(availableHeight, 120)}px`)
    },
  })
  const middleware = [offset(4), flip({ padding: 8 }), shift({ padding: 8 }), room]

  async function place() {
    const { x, y } = await computePosition(field, panel.value!, {
      placement: 'bottom-start',
      strategy: 'fixed',
      middleware,
    })
    // The panel may have gone while the position was computed, so the ref is read anew.
    if (panel.value) Object.assign(panel.value.style, { left: `${x}px`, top: `${y}px` })
  }
  let stop = () => {}
  onMounted(() => (stop = autoUpdate(field, panel.value!, () => void place())))
  onScopeDispose(() => stop())
}
