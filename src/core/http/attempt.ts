import { complaints, notice, withdraw } from '@/core/notices/notices'
import { tellOnce } from '@/core/notices/tellOnce'
import { t } from '@/core/text/texts'
import type { Reply } from './http'
import { isTold, noteTold } from './messages'
import { CalledOff, isRefused, isRequestError } from './requestError'

/**
 * Tells why something failed, unless the HTTP client has done so, or the user has called it off. Where neither server
 * nor connection gives a reason, a general sentence shows, or the given one.
 */
export function tellFailure(failure: unknown, otherwise: string = t('ui.connection_lost.failed')): void {
  const noted = Object(failure) as object
  if (failure instanceof CalledOff || isTold(noted)) return
  noteTold(noted)
  if (!isRequestError<Reply<unknown> | null>(failure)) return tellOnce(otherwise)
  const { request, response } = failure
  const errors = response?.data?.meta?.errors
  if (errors?.length) notice({ type: 'error', text: errors.join('\n') })
  else if (request?.onlyOnce && !isRefused(failure)) tellOnce(t('ui.connection_lost.maybe_sent'))
  else tellOnce(response ? otherwise : t('ui.connection_lost.check_internet'))
}

/**
 * The answer to something that a user asked for, or nothing. Whatever failed is told, once: what the HTTP client leaves
 * unsaid (a broken server without words, a time limit, a lost connection of a quiet request) is said here.
 */
export async function answerTo<Answer>(work: () => Promise<Answer>): Promise<Answer | undefined> {
  try {
    return await work()
  } catch (failure) {
    tellFailure(failure)
    // a failed request is no fault of ours
    if (isRequestError(failure)) return undefined
    throw failure
  }
}

/** Does what a user asked for, and tells whether it worked. */
export const attempt = async (work: () => Promise<unknown>): Promise<boolean> =>
  (await answerTo(() => work().then(() => true))) ?? false

/**
 * The answer to something that nobody pressed for, or nothing: the screen does without it, or says so itself. Use
 * `answerTo` for all else.
 */
export async function ifPossible<Answer>(work: () => Promise<Answer>): Promise<Answer | undefined> {
  try {
    return await work()
  } catch (failure) {
    if (isRequestError(failure)) return undefined
    throw failure
  }
}

/**
 * Does something with a thing of a list, and loads the list again when it is refused: somebody else may have been faster, and
 * the thing would stand there for ever.
 */
export async function orReload<Answer>(deed: () => Promise<Answer>, reload: () => Promise<unknown>): Promise<Answer> {
  try {
    return await deed()
  } catch (failure) {
    if (isRefused(failure)) void ifPossible(reload)
    throw failure
  }
}

/** Looks at once for what may have arrived though its answer was lost. If it has, nobody goes on hearing that it failed. */
export async function orFind<Answer>(
  deed: () => Promise<Answer>,
  find: () => Promise<Answer | undefined>,
): Promise<Answer> {
  try {
    return await deed()
  } catch (failure) {
    if (failure instanceof CalledOff || isRefused(failure)) throw failure
    const told = isTold(Object(failure) as object) ? complaints.slice(-1) : []
    const arrived = await ifPossible(find)
    if (arrived === undefined) throw failure
    withdraw(told)
    return arrived
  }
}
