/*
 * Builds the addresses of the partner list and of a single entry, and loads that entry by its
 * uuid.
 */
import { path } from '@/core/http/path'
import type { PartnerReply } from './replies/partners'
import { get } from './verbs'

/** What partners offer to schools. */
export class KivoPlusApi {
  static kivoPlusUrl = () => path`/kivo-plus`
  static kivoPlusByIdUrl = (uuid: string) => path`/kivo-plus/${uuid}`
  static getKivoPlusById = get<PartnerReply>()(this.kivoPlusByIdUrl)
}
