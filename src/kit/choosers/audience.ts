import { channels, type Channel } from '@/models/chat/channels'
import { users, type User } from '@/models/people/users'

/** Whom something is for: a group, or somebody. */
export type Recipient = Channel | User

/** What the platform lists, with its kind around it. */
export interface Listed {
  type: string
  entity: object
}

/** Rows to show, not stored. Groups come before people. */
export const recipientsOf = (items: Listed[]): Recipient[] => [
  ...items.filter(({ type }) => type === 'Channel').map(({ entity }) => channels.make(entity)),
  ...items.filter(({ type }) => type === 'User').map(({ entity }) => users.make(entity)),
]

const isSame = (one: Recipient, other: Recipient) => one.id === other.id && one.type === other.type

export const isChosen = (chosen: readonly Recipient[], recipient: Recipient) =>
  chosen.some((one) => isSame(one, recipient))

/** The group of the whole school. Nobody needs another one beside it. */
function isEverybody(recipient: Recipient): boolean {
  const { type, group, target } = recipient as Channel
  return type === 'GLOBAL' && group === 'global' && target === 'global'
}

export function toggle(chosen: readonly Recipient[], recipient: Recipient): Recipient[] {
  if (isChosen(chosen, recipient)) return chosen.filter((one) => !isSame(one, recipient))
  return isEverybody(recipient) ? [recipient] : [recipient, ...chosen.filter((one) => !isEverybody(one))]
}

const shortcutOf = ({ meta }: Recipient) => (meta as { shortcut?: string }).shortcut

/** Courses have a short name in place of an icon. */
export const shortNameOf = (recipient: Recipient) =>
  ['courses', 'course-parents'].includes(String((recipient as Channel).target)) ? shortcutOf(recipient) : undefined
