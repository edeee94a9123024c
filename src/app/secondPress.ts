import { useListener } from '@/core/utils/useListener'

const controlOf = (target: EventTarget | null) =>
  target instanceof Element ? (target.closest('button, a, label, [role], tr') ?? target) : null

/**
 * Who presses twice means one thing. When the first press has closed a window, the second does not reach what shows in its
 * place.
 */
export function useSecondPress(): void {
  let first: Element | null = null
  function hold(event: MouseEvent): void {
    if (event.detail < 2) return void (first = controlOf(event.target))
    if (!first || first.isConnected) return
    event.preventDefault()
    event.stopPropagation()
  }
  useListener(window, 'click', hold, { capture: true })
}
