import { isMobile } from '@/core/utils/device'

/** So long a finger rests on a message to open its menu, in milliseconds. */
const long = 500

/** The finger that opened a menu must not close it by being lifted. */
function swallowClick() {
  const until = new AbortController()
  const { signal } = until
  const options = { capture: true, signal }
  addEventListener('pointerdown', () => until.abort(), options)
  addEventListener(
    'click',
    (event) => {
      event.stopImmediatePropagation()
      event.preventDefault()
      until.abort()
    },
    options,
  )
}

/** On phones, a long press on a message does what its menu button does. One listener serves all messages. */
export function useLongPress() {
  if (!isMobile()) return {}
  let timer: ReturnType<typeof setTimeout>
  const cancel = () => clearTimeout(timer)

  return {
    pointerdown({ target }: PointerEvent) {
      cancel()
      const button = (target as Element).closest('.bubble')?.querySelector<HTMLElement>('.options-button')
      if (!button) return
      timer = setTimeout(() => {
        button.click()
        swallowClick()
      }, long)
    },
    pointerup: cancel,
    // also when the list scrolls
    pointercancel: cancel,
    pointerleave: cancel,
    contextmenu: (event: Event) => event.preventDefault(),
  }
}
