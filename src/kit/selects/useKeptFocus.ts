import { onMounted, type Ref } from 'vue'

interface Select {
  $el: HTMLElement
  activate: () => void
}

/**
 * Who chooses by keyboard stays on the select. It would drop the focus whenever its list closes, and open the list
 * whenever it gets the focus back.
 */
export function useKeptFocus(select: Ref<Select | null>, isOpen: Ref<boolean>) {
  let byKeyboard = false

  onMounted(() => {
    const { $el } = select.value!
    const field = $el.querySelector('input') ?? $el
    field.blur = () => byKeyboard || HTMLElement.prototype.blur.call(field)
  })

  function keydown(event: KeyboardEvent) {
    byKeyboard = event.key !== 'Tab'
    if (isOpen.value || (event.target as Element).matches('button')) return
    const opens = ['ArrowDown', 'ArrowUp', 'Enter', ' '].includes(event.key)
    if (opens) {
      event.preventDefault()
      event.stopPropagation()
    }
    if (opens || event.key.length === 1) select.value?.activate()
  }

  return { onKeydownCapture: keydown, onPointerdownCapture: () => void (byKeyboard = false) }
}
