import type { AuthDriver } from '@/api/replies/management'
import { clone } from '@/core/utils/data'

/** Each method has its own fields. What a form lacks is not shown. */
export type AuthForm = AuthDriver

const locks = {
  is_locked_name: true,
  is_locked_username: true,
  is_locked_password: true,
  is_locked_registration: true,
  is_locked_creation: true,
  is_parent_creation: true,
}
const account = { uri: '', username: 'kivo', password: '' }
/** These belong to directories. The identity management does without them. */
const directory = {
  port: '',
  based_dn: '',
  ldap_schema: '',
  filter: '',
  mapper: '',
  note: '',
  use_tls: true,
  use_ssl: true,
}
const unknownToIdm = [...Object.keys(directory), 'identifier']

/** What one fills in for a method: what the school has stored for it, else what a new one begins with. */
export function formFor(method: string, stored: AuthDriver | null): AuthForm {
  const isIdm = method === 'idm'
  if (stored?.method === method) {
    if (!isIdm) return clone(stored)
    const known = Object.entries(clone(stored)).filter(([name]) => !unknownToIdm.includes(name))
    // it has to be entered again with each change
    return { ...Object.fromEntries(known), method, external_api_secret: '' }
  }
  const idm = { description_name: '', external_api_secret: '', has_no_password: true }
  return { method, ...account, ...(isIdm ? idm : directory), ...locks }
}

export const lines = ['based_dn', 'ldap_schema', 'filter', 'identifier', 'mapper'] as const
export const boxes = [
  'use_tls',
  'use_ssl',
  'is_locked_name',
  'is_locked_username',
  'is_locked_password',
  'is_locked_registration',
  'is_parent_creation',
  'has_no_password',
] as const
/** They show for every method, also where the platform has not stored them yet. */
const always: readonly string[] = boxes.filter((name) => name in locks)
export const boxesOf = (form: AuthForm) => boxes.filter((name) => name in form || always.includes(name))
