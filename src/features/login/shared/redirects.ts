import type { RouteLocationRaw } from 'vue-router'
import { settings } from '@/core/settings/settings'
import { parsedAddress } from '@/core/utils/webAddress'

/** What the office editor needs to open a document. */
export interface EditorAccess {
  edit_uri: string
  edit_access_token: string
  ttl: string | number
}

/** Office editors run on servers of others, which the deployment names. */
export function isEditorAddress(address: unknown): address is string {
  const page = typeof address === 'string' && parsedAddress(address)
  if (!page) return false
  const allowed = settings.officeEditorOrigins.map((origin) => parsedAddress(origin, location.origin)?.origin)
  return /^https?:$/.test(page.protocol) && allowed.includes(page.origin)
}

/** A path of the application. The URL parser drops some characters, so that its answer counts too. */
const isOwnPath = (path: string) =>
  /^\/[^/\\]/.test(path) && parsedAddress(path, location.origin)?.origin === location.origin

/** Where the redirect page may lead: nobody can use it to send people to a strange address. */
export const permittedTarget = (path: unknown): string | undefined =>
  typeof path === 'string' && (isOwnPath(path) || isEditorAddress(path)) ? path : undefined

/** The redirect page that opens a document. Its token is in the fragment, which reaches no server. */
export const editorHandOff = (access: EditorAccess): RouteLocationRaw => ({
  name: 'kivo-redirect-page',
  query: { path: access.edit_uri },
  hash: `#${JSON.stringify(access)}`,
})

export function readHandOff(hash: string): EditorAccess | undefined {
  try {
    const access: unknown = JSON.parse(decodeURIComponent(hash.slice(1)))
    if (typeof access !== 'object' || !access || !('edit_uri' in access)) return
    return isEditorAddress(access.edit_uri) ? (access as EditorAccess) : undefined
  } catch {
    // somebody else's fragment
  }
}
