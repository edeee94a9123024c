import { ClassbookApi, type ClassbookEntityType } from '@/api/ClassbookApi'
import type { AbsenceCategories, AbsenceTypeReply, SelectableAbsenceTypes } from '@/api/replies/classbook'
import type { Id } from '@/api/replies/timetable'
import { appConstants } from '@/core/settings/appConstants'

const { STANDARD_TYPE_ID } = appConstants.classbook.absences.types

/** What explains nothing yet. It holds until somebody chooses another type. */
export const isStandard = ({ category }: Pick<AbsenceTypeReply, 'category'>) => category === STANDARD_TYPE_ID

/** What a form may offer for somebody: the types, and the groups in which they stand. */
export interface TypeChoice extends SelectableAbsenceTypes {
  categories: AbsenceCategories
}

/** What the signed-in user may choose for a student, a class or a course. */
export async function fetchAbsenceTypes(classbook: Id, entity: ClassbookEntityType, id: Id): Promise<TypeChoice> {
  const [{ data }, { data: categories }] = await Promise.all([
    ClassbookApi.getAbsenceTypesByEntityNameEntityId(classbook, entity, id),
    ClassbookApi.getAbsenceCategories(classbook),
  ])
  return { ...data, categories }
}

/** What a form begins with: the first type of its category, else the standard type, else any. */
export const defaultTypeOf = (types: readonly AbsenceTypeReply[], category: string): AbsenceTypeReply | undefined =>
  types.find((type) => type.category === category) ?? types.find(isStandard) ?? types[0]
