import type { Permissions } from '@/core/utils/can'
import { me_id } from '@/models/people/me'

/** What the signed-in user may do with the classes, courses and people that he has seen in class books. */
const rights = new Map<string, Permissions>()

type Params = Partial<Record<'classbook' | 'entity' | 'id', unknown>>
const keyOf = ({ classbook, entity, id }: Params) => [me_id.value, classbook, entity, id].map(String).join('/')

export const keepRights = (of: Params, can?: Permissions | null) => void (can && rights.set(keyOf(of), can))
export const keptRights = (of: Params): Permissions | undefined => rights.get(keyOf(of))
