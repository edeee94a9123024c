import type { CallOptions } from '@/core/http/http'
import { path } from '@/core/http/path'
import { settings } from '@/core/settings/settings'
import { del, get, post } from './verbs'

interface Key {
  /** names it from now on */
  key: string
  secret: string
  issuer: string
}

export interface Totp {
  uuid: string
  totp: string
}

const once: CallOptions = {
  baseURL: settings.twoFactorUrl,
  withCredentials: false,
  isAnonymous: true,
  // the screens say themselves that this service, which is not the platform, cannot be reached
  showMessages: false,
}
const patient: CallOptions = { ...once, retry: 5 }

/** Keeps the setup keys of an outside portal and computes their codes. */
export class AuthenticatorApi {
  static authenticatorKey = () => path`/key`
  static postRegisterCode = post<Key>()(this.authenticatorKey, patient)
  static authenticatorKeyItem = (uuid: string) => path`/key/${uuid}`
  static deleteCode = del()(this.authenticatorKeyItem, once)
  static authenticatorCode = (uuid: string) => path`/code/${uuid}`
  static getCode = get<Totp>()(this.authenticatorCode, patient)
  static authenticatorCodes = () => path`/codes`
  /** `errors` stands beside `data` and names those that the service does not know. */
  static postAuthCodes = post<{ uuid: string }[], Totp[] | undefined>()(this.authenticatorCodes, patient)
}
