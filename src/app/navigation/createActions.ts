import type { RouteParamsRawGeneric } from 'vue-router'
import type { Handover } from '@/core/routing/handover'
import { can, type Permissions } from '@/core/utils/can'

type Owner = { can?: Permissions | null }

/** Something new that the create menu offers. */
export interface CreateAction {
  title: string
  routeName?: string
  params?: RouteParamsRawGeneric
  handOver?: Partial<Handover>
  /** what to do in place of opening a route */
  customEvent?: { name: string; fn: () => void }
  isActive: boolean
  /** every one of these rights is needed, */
  can: string | string[]
  /** on this record or else on the signed-in user; while it is present but empty, nothing is allowed */
  permObject?: Owner | null
  tag?: string
}

export function canDoAction(action: CreateAction, me: Owner | undefined): boolean {
  const record = 'permObject' in action ? action.permObject : me
  return [action.can].flat().every((right) => can(right, record))
}
