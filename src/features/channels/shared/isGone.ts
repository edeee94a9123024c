import { isRequestError } from '@/core/http/requestError'

/** Whether the platform says that there is no such thing, or none for this user. Nobody needs to try again. */
export const isGone = (failure: unknown) =>
  isRequestError(failure) && [403, 404].includes(failure.response?.status ?? 0)
