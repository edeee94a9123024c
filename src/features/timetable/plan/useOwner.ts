/*
 * Finds the record of a timetable's owner in the local tables and asks the server once the tables
 * lack it. The reply goes into the store and not into a variable here, so record picks it up by
 * itself.
 */
import { computed, watch } from 'vue'
import { TimetableApi } from '@/api/TimetableApi'
import { ifPossible } from '@/core/http/attempt'
import { findEntity, isEntityType, storeEntity, type Entity } from '@/kit/choosers/entity'
import { me_id } from '@/models/people/me'
import type { User } from '@/models/people/users'
import type { TimetableOwner } from '@/store/lessons'

/** Who or what a timetable belongs to, fetched when nobody has told of it yet. */
export function useOwner(owner: () => TimetableOwner) {
  const record = computed(() => findEntity(owner().entity, owner().id))
  const isOwn = computed(() => owner().entity === 'users' && owner().id === me_id.value)
  const isTeacher = computed(
    () => owner().entity === 'teachers' || (record.value as User | undefined)?.type === 'TEACHER',
  )

  async function fetchMissingEntity({ entity, id }: TimetableOwner): Promise<void> {
    // The signed-in user is left out even while his record is missing. A kind that has no table
    // ends here too, before any request is made.
    if (record.value || isOwn.value || !isEntityType(entity)) return
    const reply = await ifPossible(() => TimetableApi.getTimetableSingleEntity(entity, id))
    // Kind and reply belong to the same call, so a late answer for an earlier owner still lands in
    // its own table.
    if (reply) storeEntity(entity, reply.data as Entity)
  }
  watch(owner, fetchMissingEntity, { immediate: true })

  return { record, isOwn, isTeacher }
}
