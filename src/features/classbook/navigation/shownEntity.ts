import type { ClassbookEntityType } from '@/api/ClassbookApi'
import type { ClassbookEntity } from '@/api/replies/classbook'
import type { Permissions } from '@/core/utils/can'
import { fetchEntity } from '@/store/classbookEntity'
import { isSingleEntity } from '@/store/singleEntity'
import { keepRights } from '../shared/entityRights'
import { classbookAllEntities } from './allEntities'

type Everything = Partial<Record<ClassbookEntityType, ClassbookEntity[]>> & {
  can?: Permissions
  meta?: { total_count?: number; users_count?: number }
}

/** Who may look at all of them sees what he sees of the first, but for what only a single one has. */
function allOf(reply: Everything, kind: ClassbookEntityType): ClassbookEntity {
  const { total_count, users_count = 0 } = reply.meta ?? {}
  const rights = reply.can ?? reply[kind]?.[0]?.can
  const can = rights ? { ...rights, 'view-members': 0, 'view-statistics': 0 } : {}
  return { ...classbookAllEntities(total_count ?? users_count)[kind], can }
}

/** What the class book says of a class, a course or a person, or of all of them together. */
export async function fetchShownEntity([kind, id, classbook]: readonly [ClassbookEntityType, string, string]) {
  const isSingle = isSingleEntity(id)
  const entity = isSingle
    ? await fetchEntity<ClassbookEntity>(kind, id, classbook)
    : allOf(await fetchEntity<Everything>(kind, '', classbook), kind)
  if (isSingle) keepRights({ classbook, entity: kind, id }, entity.can)
  return entity
}
