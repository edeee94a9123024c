/*
 * Adds typed event listeners to the window, the document, an element or the service worker
 * container, and removes them when the Vue scope around the call ends. `EventsOf` picks the event
 * map that `Targets` pairs with the target, so the name decides the event's type.
 */
import { onScopeDispose } from 'vue'

interface Targets {
  window: [Window, WindowEventMap]
  document: [Document, DocumentEventMap]
  element: [HTMLElement, HTMLElementEventMap]
  worker: [ServiceWorkerContainer, ServiceWorkerContainerEventMap]
}
type EventsOf<Target> = {
  [Kind in keyof Targets]: Target extends Targets[Kind][0] ? Targets[Kind][1] : never
}[keyof Targets]

/** Listens as long as the component or scope that asks lives. The returned function ends it sooner. */
export function useListener<Target extends Targets[keyof Targets][0], Name extends keyof EventsOf<Target> & string>(
  target: Target,
  name: Name,
  listener: (event: EventsOf<Target>[Name]) => void,
  options: Omit<AddEventListenerOptions, 'signal'> = {},
): () => void {
  // Aborting the signal removes the listener without naming it again, and a second stop does
  // nothing.
  const listening = new AbortController()
  target.addEventListener(name, listener as (event: Event) => void, { ...options, signal: listening.signal })
  const stop = () => listening.abort()
  onScopeDispose(stop)
  return stop
}
