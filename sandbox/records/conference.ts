/*
 * Keeps calls that belong to a channel and shows them to a viewer, with the participants as a mere
 * count and the ratings left out.
 */
import { now } from '../times.ts'
import type { Person } from './person.ts'
import { uuid } from './uuid.ts'
import { state } from '../state.ts'

export interface Conference {
  id: number
  uuid: string
  channel_id: number
  name: string
  moderator_id: number
  expires_at: string
  ended_at: string | null
  participants: Set<number>
  /** who rated the call */
  ratings: Map<number, boolean>
}

export const conferencesOf = state((): Conference[] => [])

export const createConference = (
  id: number,
  details: Pick<Conference, 'channel_id' | 'name' | 'moderator_id' | 'expires_at'>,
): Conference => ({
  id,
  uuid: uuid('conference', id),
  ended_at: null,
  participants: new Set(),
  ratings: new Map(),
  ...details,
})

/** A conference as a member of its channel sees it. */
export function conferenceRecord({ participants, ratings, ...conference }: Conference, viewer: Person) {
  // A call ends by hand or by time: with ended_at null and expires_at at 10:00, it is over at
  // 10:01 without anything being stored. Only then may those who took part rate it, once each.
  const isOver = !!conference.ended_at || conference.expires_at < now()
  return {
    ...conference,
    participants_count: participants.size,
    can: {
      'submit-feedback': isOver && participants.has(viewer.id) && !ratings.has(viewer.id) ? 1 : 0,
      'view-participants': conference.moderator_id === viewer.id ? 1 : 0,
    },
  }
}
