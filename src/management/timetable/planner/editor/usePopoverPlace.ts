import { arrow, autoUpdate, computePosition, flip, offset, shift } from '@floating-ui/dom'
import { onMounted, onScopeDispose, type Ref } from 'vue'

type Side = 'top' | 'right' | 'bottom' | 'left'
const sideOf = (placement: string) => placement.split('-')[0] as Side
const opposite: Record<Side, Side> = { top: 'bottom', right: 'left', bottom: 'top', left: 'right' }

/** Puts a popover beside an element, on the side that has more room, with its tip at the element. */
export function usePopoverPlace(popover: Ref<HTMLElement | null>, tip: Ref<HTMLElement | null>, beside: HTMLElement) {
  async function place() {
    const { left, right } = beside.getBoundingClientRect()
    const { x, y, placement, middlewareData } = await computePosition(beside, popover.value!, {
      placement: innerWidth - right > left ? 'right-start' : 'left-start',
      strategy: 'fixed',
      middleware: [
        offset({ mainAxis: 12, crossAxis: -20 }),
        // where it is too high, it moves along its lesson
        flip({ fallbackPlacements: ['bottom', 'top'], crossAxis: false, padding: 8 }),
        // better over its lesson than out of the window
        shift({ crossAxis: true, padding: 8 }),
        arrow({ element: tip.value!, padding: 12 }),
      ],
    })
    if (!popover.value || !tip.value) return
    Object.assign(popover.value.style, { left: `${x}px`, top: `${y}px` })
    const { x: tipX, y: tipY } = middlewareData.arrow ?? {}
    const inset = { top: '', right: '', bottom: '', left: '' }
    if (tipX !== undefined) inset.left = `${tipX}px`
    if (tipY !== undefined) inset.top = `${tipY}px`
    inset[opposite[sideOf(placement)]] = '-7px'
    Object.assign(tip.value.style, inset)
  }
  let stop = () => {}
  onMounted(() => (stop = autoUpdate(beside, popover.value!, () => void place())))
  onScopeDispose(() => stop())
}
