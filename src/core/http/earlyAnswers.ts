import type { Incoming, Outgoing } from './transport'

/** What `scripts/start-frame.js` has asked for while the application was on its way. */
interface Early {
  headers: Record<string, string>
  answer: Promise<Incoming>
  isHere?: boolean
}

declare global {
  interface Window {
    earlyAnswers?: Record<string, Early>
  }
}

/** The answer to the very same question, in the same name. Each is for one request. */
export function takeEarly({ method, address, headers }: Outgoing): Promise<Incoming> | undefined {
  const early = window.earlyAnswers?.[address]
  if (!early || method !== 'GET') return undefined
  // nothing that is only read needs the cookie against forged requests
  const own = [...headers].filter(([name]) => name !== 'x-xsrf_token')
  const isSame = own.every(([name, value]) => early.headers[name] === value)
  if (!isSame || own.length !== Object.keys(early.headers).length) return undefined
  delete window.earlyAnswers![address]
  return early.answer
}

/** It has come already, sooner than a stored copy could be read. */
export const isHere = (address: string) => window.earlyAnswers?.[address]?.isHere ?? false

/** The first screen is being drawn, perhaps with answers that are here already. */
export const isStarting = () => window.earlyAnswers !== undefined

/** What the first screen had no use for is too old for the next ones. */
export const forgetEarly = () => delete window.earlyAnswers
