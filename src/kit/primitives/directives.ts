/*
 * Gives templates small behaviours for single elements: focus, haptic feedback on a click, cuts of
 * long text and news of visibility. The work is done in the mount hooks and there is no `updated`
 * hook, so a text or binding value that changes later is not taken up. What stays attached, a
 * listener or an observer, is released in `unmounted`.
 */
import type { Directive, DirectiveBinding } from 'vue'
import { nativeBridge } from '@/native/bridge/nativeBridge'

/**
 * One shared function for all elements, as `removeEventListener` needs the very same one that was
 * added.
 */
const vibrate = () => void nativeBridge.hapticsImpact()

/**
 * Hands the observer from `mounted` to `unmounted`; the weak keys don't keep removed elements
 * alive.
 */
const observers = new WeakMap<Element, IntersectionObserver>()
type Sight = (visible: boolean, entry: IntersectionObserverEntry) => unknown

/** The directives of every template. */
export const directives = {
  focus: { mounted: (element: HTMLElement) => element.focus() },

  hapticFeedback: {
    beforeMount: (element: HTMLElement) => element.addEventListener('click', vibrate),
    unmounted: (element: HTMLElement) => element.removeEventListener('click', vibrate),
  },

  /** Cuts a text after some lines. */
  lineClamp: {
    mounted(element: HTMLElement, { value }: DirectiveBinding<{ maxLines?: number; ellipsis?: string }>) {
      const lineHeight = parseFloat(getComputedStyle(element).lineHeight)
      // A line height of `normal` parses to NaN and ends here too, since no height can be computed
      // from it. With 20px and three lines the element becomes 60px high.
      if (!element.textContent || !value?.maxLines || !lineHeight) return
      element.style.height = `${value.maxLines * lineHeight}px`
      const ellipsis = document.createElement('span')
      ellipsis.textContent = value.ellipsis ?? '...'
      element.after(ellipsis)
    },
  },

  /** Cuts a text to the width of what it stands in. */
  textTruncateToParent: {
    mounted(element: HTMLElement) {
      // Three pixels are set aside for the dot added at the end. Without a parent the limit is -3,
      // and the text is left alone.
      const limit = (element.parentElement?.offsetWidth ?? 0) - 3
      const text = element.textContent
      if (!text || limit < 0 || element.offsetWidth <= limit + 3) return
      let length = text.length
      // Takes off one letter at a time and measures again, as letters differ in width. The check
      // of `length` ends the loop at an empty text if nothing fits.
      do element.textContent = text.slice(0, --length)
      while (length && element.offsetWidth > limit)
      element.textContent += '.'
    },
  },

  /** Calls its function whenever the element comes into sight or leaves it. */
  observeVisibility: {
    mounted(element: HTMLElement, { value }: DirectiveBinding<Sight>) {
      const observer = new IntersectionObserver(([entry]) => entry && value(entry.isIntersecting, entry))
      observer.observe(element)
      observers.set(element, observer)
    },
    unmounted: (element: HTMLElement) => observers.get(element)?.disconnect(),
  },
} satisfies Record<string, Directive>
