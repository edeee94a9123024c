/** What a server has answered. Names of headers are in small letters. */
export interface Answer<Data = unknown> {
  status: number
  headers: Record<string, string>
  data: Data
}

/** A request that failed. Without `response` nobody has answered. It tells neither tokens nor what was sent. */
export class RequestError<Data = unknown> extends Error {
  override name = 'RequestError'

  constructor(
    message?: string,
    readonly request?: { method?: string; url?: string; onlyOnce?: boolean },
    readonly response?: Answer<Data>,
  ) {
    super(message)
  }
}

/** The caller himself has stopped it. */
export class CalledOff extends RequestError {}

export const isRequestError = <Data = unknown>(failure: unknown): failure is RequestError<Data> =>
  failure instanceof RequestError

/** Why something did not come. Trying again helps only where nobody has said no. */
export type Fault = 'forbidden' | 'gone' | 'unreachable'

export function faultOf(failure: unknown): Fault {
  const status = isRequestError(failure) ? failure.response?.status : undefined
  if (status === 403) return 'forbidden'
  return status === 404 || status === 410 ? 'gone' : 'unreachable'
}

/** Whether the server says that there is no such thing, or none for this user. */
export const isGoneOrForbidden = (failure: unknown) => faultOf(failure) !== 'unreachable'

/**
 * The server has understood what was sent, and has not done it. After any other failure it may have: nobody has answered, or
 * a gateway did, or the server broke when it had stored it.
 */
export const isRefused = (failure: unknown) =>
  isRequestError(failure) && failure.response !== undefined && failure.response.status < 500
