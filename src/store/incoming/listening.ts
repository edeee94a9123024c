import { errorReporter } from '@/core/notices/errorReporter'

type Broadcast = (typeof import('./broadcast'))['broadcast']

let loading: Promise<unknown> | undefined

/** Visitors hear nothing from the platform, so what listens comes with the first signed-in user. */
function then(act: (broadcast: Broadcast) => unknown): void {
  loading = (loading ?? Promise.resolve())
    .then(() => import('./broadcast'))
    .then(({ broadcast }) => act(broadcast))
    .catch(errorReporter.throwError)
}

/** The connection on which the platform tells the signed-in user what is new. */
export const listening = {
  connectGlobal: (userId: number) => then((broadcast) => broadcast.connectGlobal(userId)),
  reconnectGlobal: (userId?: number | null) => void (userId && then((broadcast) => broadcast.reconnectGlobal(userId))),
  leaveGlobal: (userId?: number | null) => void (loading && then((broadcast) => broadcast.leaveGlobal(userId))),
}
