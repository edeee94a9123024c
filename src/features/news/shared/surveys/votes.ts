import type { SurveyOption } from '@/api/replies/chat'
import { users, type User } from '@/models/people/users'

/** One chosen option of one person. */
export interface Vote {
  question_uuid?: string
  option_uuid: string
  user: User
}
/** Makes a user of whom the platform sends with a vote. */
export const withUser = <Row extends { user: User }>(row: Row): Row => ({ ...row, user: users.make(row.user) })

export interface VoteGroup {
  uuid: string
  /** missing when somebody added the option after the survey was loaded */
  option?: SurveyOption
  voters: User[]
}

/** Brings together who chose the same, in the order in which the options are first met. */
export function groupVotes(votes: Vote[], options: SurveyOption[]): VoteGroup[] {
  const groups = new Map<string, VoteGroup>()
  for (const { option_uuid: uuid, user } of votes) {
    const group = groups.get(uuid) ?? { uuid, option: options.find((option) => option.uuid === uuid), voters: [] }
    group.voters.push(user)
    groups.set(uuid, group)
  }
  return [...groups.values()]
}
