/*
 * Sorts the channels an event invites by their type into groups and persons, and puts the two
 * numbers into words.
 */
import type { EventReply } from '@/api/replies/calendar'
import { t, tc } from '@/core/text/texts'
import { channels, type Channel } from '@/models/chat/channels'
import { users, type User } from '@/models/people/users'

type Invited = Pick<EventReply, 'channels'>

/**
 * A channel of another type, or of none, is not a group.
 */
const groups = ['GENERATED', 'CUSTOM', 'GLOBAL']

export const getChannelParticipants = ({ channels: invited }: Invited): Channel[] =>
  invited.filter(({ type }) => groups.includes(type ?? '')).map((channel) => channels.make(channel))

/** The platform invites a person through the conversation with him. */
export const getUserParticipants = ({ channels: invited }: Invited): User[] =>
  invited
    .filter(({ type }) => type === 'CHAT')
    .map(({ meta }) =>
      users.make({ id: meta.user_id ?? 0, type: meta.user_type ?? '', meta: { displayname: meta.displayname } }),
    )

/** How many are invited, in words. */
export function participantsLabel(groupCount: number, personCount: number): string {
  const texts = 'calendar.event_creation.details.participants'
  // A count of 0 is falsy and falls out in the filter: 0 groups and 2 persons give the text for
  // persons alone, and two zeros leave an empty string, for which the last label steps in.
  const parts = [
    groupCount && tc(`${texts}.label_only_groups`, groupCount),
    personCount && tc(`${texts}.label_only_persons`, personCount),
  ]
  return parts.filter(Boolean).join(', ') || t(`${texts}.label_only_me`)
}
