import type { Conference } from '@/api/replies/chat'
import { momentOf } from '@/core/http/platformTime'
import { dayjs } from '@/core/utils/dates'
import { stored } from '@/core/utils/stored'
import { me_id } from '@/models/people/me'

/** The user's own way into a conference that he has joined once. It helps when joining again fails. */
interface ActiveConference extends Pick<Conference, 'uuid' | 'expires_at'> {
  conference_link: string
  /** Others may use the device after him. */
  user_id: number | null
}

const entries = () => stored<readonly ActiveConference[]>('active-conferences', [])
const isOpen = ({ expires_at }: ActiveConference) => momentOf(expires_at).isAfter(dayjs())

export function saveConference({ uuid, expires_at }: Pick<Conference, 'uuid' | 'expires_at'>, link: string): void {
  const entry = { uuid, expires_at, conference_link: link, user_id: me_id.value }
  const known = entries()
  known.value = [...known.value.filter((other) => other.uuid !== uuid && isOpen(other)), entry]
}

export const getActiveConferenceByUuid = (uuid: string) =>
  entries().value.find((entry) => entry.uuid === uuid && entry.user_id === me_id.value && isOpen(entry))
