import type { AbsenceCategories, AbsenceTypeReply } from '@/api/replies/classbook'
import { isStandard } from '../shared/absenceTypes'

export interface TypeGroup {
  key: string
  name: string
  icon: string
  types: AbsenceTypeReply[]
}

export const matching = (types: readonly AbsenceTypeReply[], search: string) => {
  const wanted = search.trim().toLowerCase()
  return types.filter(({ meta }) => meta.name.toLowerCase().includes(wanted))
}

/** The types below their categories, in the order of these. Empty groups only show where types are added. */
export function typeGroups(types: readonly AbsenceTypeReply[], categories: AbsenceCategories, withEmpty = false) {
  return Object.entries(categories)
    .map(([key, { name, icon }]): TypeGroup => {
      return { key, name, icon, types: types.filter(({ category }) => category === key) }
    })
    .filter(({ key, types: members }) => !isStandard({ category: key }) && (withEmpty || members.length))
}
