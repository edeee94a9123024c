import { path } from '@/core/http/path'
import type { LinkReply } from './replies/news'
import { del, get, post, put } from './verbs'

/** The links of a school, and the way into a portal outside. */
export class MiscApi {
  static miscLinksUrl = () => path`/links`
  static postMiscLinks = post<object, LinkReply>()(this.miscLinksUrl)
  static miscLinksByIdUrl = (uuid: string) => path`/links/${uuid}`
  static deleteMiscLinksById = del()(this.miscLinksByIdUrl)
  static putMiscLinksById = put<object, LinkReply>()(this.miscLinksByIdUrl)
  static miscLinksReorderUrl = () => path`/links/reorder`
  /** The uuids of the links in their new order. */
  static putMiscLinksReorder = put<string[], LinkReply[]>()(this.miscLinksReorderUrl)
  static miscUsersFujitsuSsoByIdUrl = (userId: number) => path`/misc/users/${userId}/misc/fujitsu-sso`
  static getMiscUsersFujitsuSsoById = get<{ uri: string }>()(this.miscUsersFujitsuSsoByIdUrl)
}
