import { errorReporter } from '@/core/notices/errorReporter'

type Id = number | null | undefined
type Broadcast = typeof import('../incoming/broadcast').broadcast

let latest: Promise<void> | undefined

/** Runs one step after the other. The code behind it is fetched for the first user who is signed in, not before. */
const next = (step: (broadcast: Broadcast) => void) =>
  (latest = (latest ?? Promise.resolve())
    .then(async () => step((await import('../incoming/broadcast')).broadcast))
    .catch(errorReporter.throwError))

/** Brings what others do to the signed-in user. */
export const globalConnection = {
  open: (userId: number) => next((broadcast) => void broadcast.connectGlobal(userId)),
  renew: (userId: Id, token: string) => next((broadcast) => void broadcast.reconnectGlobal(userId, token)),
  close: (userId: Id) => latest && next((broadcast) => broadcast.leaveGlobal(userId)),
}
