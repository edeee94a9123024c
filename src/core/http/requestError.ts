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
    readonly request?: { method?: string; url?: string },
    readonly response?: Answer<Data>,
  ) {
    super(message)
  }
}

/** The caller himself has stopped it. */
export class CalledOff extends RequestError {}

export const isRequestError = <Data = unknown>(failure: unknown): failure is RequestError<Data> =>
  failure instanceof RequestError
