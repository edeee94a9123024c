import { shallowReactive } from 'vue'

/** What one screen may tell the next without an address for it. */
export interface Handover {
  /** the screen is to begin with something new */
  create: boolean
  /** whose timetable is missing */
  entity: string
  /** activation code of a registration */
  code: string
}

const values = shallowReactive<Partial<Handover>>({})
let awaited = false

/**
 * Hands values to the screen that opens next; call it right before the navigation. Its guards can read them too.
 * They live as long as the screen, and a reload forgets them.
 */
export function handOver(next: Partial<Handover>): void {
  forget()
  Object.assign(values, next)
  awaited = true
}

export const handedOver: Readonly<Partial<Handover>> = values

/** The router tells when a screen has opened. */
export function settleHandover(): void {
  if (!awaited) forget()
  awaited = false
}

const forget = () => Object.keys(values).forEach((name) => delete values[name as keyof Handover])
