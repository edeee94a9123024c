/** Somebody's account, as far as requests need it. */
export interface Account {
  id?: number | null
  uuid?: string | null
  authToken?: string | null
  school?: { slink: string; is_beta?: boolean } | null
}

/** What requests want from the sign-in. */
export interface SignIn {
  /** whose requests these are, when they name no account */
  current: () => Account | undefined
  stored: () => Account[]
  /** A later token than the account's own, which another request or tab has got meanwhile. */
  renewed: (user: Account) => string | undefined
  refreshToken: (user: Account) => Promise<{ authToken: string }>
  /** The platform gives this account no other token, or nobody knows whose the old one was. */
  ended: (user: Account | undefined) => Promise<unknown>
  /** The platform says that there is no such user. */
  invalid: () => void
  isPublicPage: () => boolean
}

export interface Renewal {
  /** the request alone, for which others wait before they are sent */
  request: Promise<string>
  /** with all that follows from a refusal, for those that were refused themselves */
  outcome: Promise<string>
}

const begin = (signIn: SignIn) => ({
  ...signIn,
  /** that run now, by the account's uuid */
  renewals: new Map<string, Renewal>(),
  /** Tokens for which there will be no other. */
  endedTokens: new Set<string>(),
})

export let signIn = begin({
  current: () => undefined,
  stored: () => [],
  renewed: () => undefined,
  refreshToken: () => Promise.reject(new Error('Nobody is signed in.')),
  ended: () => Promise.resolve(),
  invalid: () => {},
  isPublicPage: () => true,
})

/** Handed over when the application starts, so that this floor needs no store. */
export const connectSignIn = (to: SignIn) => void (signIn = begin(to))
