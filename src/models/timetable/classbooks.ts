/*
 * Gets a class book by its id, with a request only where it is not the current one of the user's
 * school.
 */
import { ClassbookApi } from '@/api/ClassbookApi'
import type { ClassbookReply } from '@/api/replies/classbook'
import type { Id } from '@/api/replies/timetable'
import { mySchool } from '@/models/people/me'
import { getCurrentActiveClassbook } from '@/models/people/schools'

/** The present class book of the user's school is known already. */
export async function fetchClassbook(classbookId?: Id | null): Promise<Partial<ClassbookReply> | undefined> {
  if (!classbookId) return undefined
  const present = mySchool.value && getCurrentActiveClassbook(mySchool.value)
  // The comparison is strict: the same id as another type leads to a request.
  return present?.id === classbookId ? present : (await ClassbookApi.getClassbooks(classbookId)).data
}
