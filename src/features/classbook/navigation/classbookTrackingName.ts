import type { RouteLocationNormalized } from 'vue-router'
import { me_id } from '@/models/people/me'
import { isSingleEntity } from '@/store/singleEntity'

/** Tells in the usage statistics whose class book is looked at: the own one, that of all, or of a kind. */
export function classbookTrackingName({ name, params: { entity, id } }: RouteLocationNormalized): string {
  const screen = String(name)
  if (!entity) return screen
  if (id === String(me_id.value)) return `${screen}-self`
  return isSingleEntity(id) ? `${screen}-${String(entity)}` : `${screen}-all`
}
