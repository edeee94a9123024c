import { textFor } from '@/core/text/texts'
import { textNameOf } from './policies'

const own: Record<string, string> = { hasStudent: '_only_own', hasParent: '_only_own_children' }
const ofPeople = ['userabsencepolicy', 'noticepolicy']

/** What a part of the class book is called. Some see only what is about themselves or their children. */
export function getPolicyTitle(policy: string, actor: string): string {
  const name = policy.toLowerCase()
  const ending = (ofPeople.includes(name) && own[actor]) || ''
  return textFor(`management.policies.policies.${name}${ending}`, {}, policy)
}

export const getPermissionTitle = (permission: string) =>
  textFor(`management.policies.permissions.${permission.toLowerCase()}`, {}, permission)

export const getSelectionTitle = (actor: string) =>
  textFor(`management.policies.actor_selection.${textNameOf(actor)}`, {}, actor)

/** Words above the rights of an actor, where there are any. */
export const titleOf = (actor: string, part: 'title' | 'subtitle' | 'subtitle_hint' | 'no_policies') =>
  textFor(`management.policies.edit_policies.titles.${textNameOf(actor)}.${part}`, {}, '')
