/*
 * Reports sign-in trouble in requests: each function first leaves breadcrumbs on the accounts and
 * the address concerned, then hands one error to `errorReporter`. The order matters, as
 * breadcrumbs only accompany errors that are reported after them. Accounts pass through `names`,
 * which keeps tokens out.
 */
import { errorReporter } from '@/core/notices/errorReporter'
import { withoutQuery } from '@/core/utils/webAddress'
import { signIn, type Account } from './accounts'
import { storedReply } from './storage'

/** In a form that reports keep whole. */
const encoded = (value: unknown) =>
  value ? btoa(String.fromCharCode(...new TextEncoder().encode(JSON.stringify(value)))) : 'null'

const crumb = (category: string, message: unknown) =>
  errorReporter.addBreadcrumb({ category, message: String(message), level: 'warning' })

/** What may be said of an account: never its token. */
const names = (account: Account | undefined) => account && { id: account.id, uuid: account.uuid }
/**
 * An empty list would count as a value and be encoded as `W10=`; null lets `encoded` say `null`.
 */
const storedUsers = () => (signIn.stored().length ? signIn.stored().map(names) : null)

export function reportMissingToken(account: Account, url = ''): void {
  crumb('actingAs', encoded(names(account)))
  crumb('config.url', withoutQuery(url))
  errorReporter.throwError('AuthHeader: Cant get auth token')
}

export async function reportUnknownUser(account: Account | undefined, url = ''): Promise<void> {
  // Asked before the first breadcrumb, so that those of this report follow each other without a
  // pause in which another request could add its own.
  const isCached = Boolean(await storedReply(url))
  crumb('config.actingAs.uuid', account?.uuid)
  crumb('storedUsers', encoded(storedUsers()))
  crumb('config.url', withoutQuery(url))
  crumb('UUID localstorage', localStorage.getItem('user_uuid'))
  crumb('has app cache', isCached)
  errorReporter.throwError('RequestUser: Cant find user')
}

export function reportMissingUuid(account: Account | undefined, url = ''): void {
  crumb('storedUsers', encoded(storedUsers()))
  crumb('me', encoded(names(signIn.current())))
  crumb('requestUser.uuid', account?.uuid)
  crumb('localStorage user_uuid', localStorage.getItem('user_uuid'))
  crumb('request url', withoutQuery(url))
  errorReporter.throwError('autoLogout no user uuid')
}
