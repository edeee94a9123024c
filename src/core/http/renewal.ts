import { signIn, type Account } from './accounts'
import { noteTold } from './messages'
import { isRequestError, RequestError } from './requestError'

/** The token that an account is about to get, if its renewal runs. */
export const comingToken = (account: Account | undefined) => signIn.renewals.get(account?.uuid ?? '')?.request

/** All requests that are refused together share one renewal. */
export function renewToken(user: Account & { uuid: string }): Promise<string> {
  const { renewals } = signIn
  const running = renewals.get(user.uuid)
  if (running) return running.outcome

  // The entry goes before the sign-in is ended: that opens a page, whose requests would wait for it.
  const request = signIn
    .refreshToken(user)
    .then(({ authToken }) => authToken)
    .finally(() => renewals.delete(user.uuid))
  const outcome = request.catch((failure: unknown) => accept(failure, user))
  renewals.set(user.uuid, { request, outcome })
  return outcome
}

/** A lost connection or a broken server ends no sign-in; only a refusal does. */
async function accept(failure: unknown, user: Account): Promise<never> {
  const reply = isRequestError<{ data?: unknown }>(failure) ? failure.response : undefined
  const reason = reply?.data?.data
  if (typeof reason === 'string' && reason.toLowerCase().includes('invalid user id')) signIn.invalid()
  if (reply?.status === 401) {
    await end(user)
    // the page of the sign-in takes over
    noteTold(failure as object)
  }
  throw failure
}

export async function end(user: Account | undefined): Promise<void> {
  if (user?.authToken) signIn.endedTokens.add(user.authToken)
  await signIn.ended(user)
}

/** Waits no longer than a request may take by itself. */
export async function within<Result>(timeout: number | undefined, work: Promise<Result>): Promise<Result> {
  if (!timeout) return work
  let timer: ReturnType<typeof setTimeout> | undefined
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new RequestError(`timeout of ${timeout}ms exceeded`)), timeout)
  })
  return Promise.race([work, late]).finally(() => clearTimeout(timer))
}
