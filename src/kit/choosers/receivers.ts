import type { Channel } from '@/models/chat/channels'
import type { User } from '@/models/people/users'

/** A group or a person to whom one writes. */
export type Receiver = Channel | User

/** A group and a person may have the same id. */
export const isSame = (one: Receiver, other: Receiver) => one.id === other.id && one.type === other.type

/** The channel of the whole school. */
const isEverybody = (receiver: Receiver) =>
  'group' in receiver && receiver.type === 'GLOBAL' && receiver.group === 'global' && receiver.target === 'global'

/** The choice with one more receiver, or without him. The whole school stands alone: it has all others in it. */
export function toggled(chosen: readonly Receiver[], receiver: Receiver): Receiver[] {
  if (chosen.some((other) => isSame(other, receiver))) return chosen.filter((other) => !isSame(other, receiver))
  return isEverybody(receiver) ? [receiver] : [receiver, ...chosen.filter((other) => !isEverybody(other))]
}
