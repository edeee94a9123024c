import { AuthApi } from '@/api/AuthApi'
import type { Account } from '@/core/http/accounts'
import { errorReporter } from '@/core/notices/errorReporter'
import { sleep } from '@/core/utils/sleep'
import { me_id } from '@/models/people/me'
import { listening } from '../incoming/listening'
import { storedToken, storedUuid, useRootStore } from './root'

/** Whether this page is his. The browser itself may have gone on as somebody else, whose token must never come here. */
const isOurs = (user: Account) => user.uuid === useRootStore().owner
const isActive = (user: Account) => user.uuid === storedUuid()

/** Goes on with another token. What was refused on the realtime line with the old one is joined again. */
function adopt(user: Account, token: string): void {
  const root = useRootStore()
  const isNew = token !== root.authToken
  root.renewToken(user.authToken, token)
  // at a start with the stored copy of the user, the request was older than he is
  if (isNew) listening.reconnectGlobal(user.id ?? me_id.value)
}

/** The token that another request or tab has got for the browser's active account since this one was sent. */
export function renewedToken(user: Account): string | undefined {
  const token = storedToken()
  if (!token || !isActive(user) || token === user.authToken) return undefined
  if (isOurs(user)) adopt(user, token)
  return token
}

/** Only one tab at a time asks for a new token, and the next one takes what it got. */
function inTurn<Result>(user: Account, work: () => Promise<Result>): Promise<Result> {
  const name = `refresh ${user.uuid ?? ''}`
  if (!('locks' in navigator)) return work()
  return navigator.locks.request(name, { ifAvailable: true }, (lock) =>
    lock
      ? work()
      : navigator.locks.request(name, async () => {
          // what a tab stores reaches the others a moment later, on a busy device up to a second
          for (let tries = 0; tries < 10 && !renewedToken(user); tries++) await sleep(100)
          return work()
        }),
  )
}

export async function refreshToken(user: Account): Promise<{ authToken: string }> {
  errorReporter.addBreadcrumb({ category: 'auth/refreshToken start', message: 'refresh started', level: 'warning' })
  return inTurn(user, async () => {
    const known = renewedToken(user)
    if (known) return { authToken: known }

    const options = { timeout: 600_000, ...(!isActive(user) && { actingAs: user }) }
    const { data } = await AuthApi.postAuthRefresh({ uuid: user.uuid ?? '' }, options)
    if (!data?.access_token) throw new Error('The platform answered without a token.')
    if (isOurs(user)) adopt(user, data.access_token)
    return { authToken: data.access_token }
  })
}
