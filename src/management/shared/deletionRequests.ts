import { ref } from 'vue'
import { SchoolApi } from '@/api/SchoolApi'
import { ifPossible } from '@/core/http/attempt'

/** How many requests for a deletion wait for an answer: the tab that leads to them says so. */
export const deletionRequests = ref(0)

let latest = ''
/** Counts them anew, for a tab that has just appeared and after every answer. */
export async function countDeletionRequests(schoolUuid: string): Promise<void> {
  if (latest !== schoolUuid) deletionRequests.value = 0
  latest = schoolUuid
  const count = await ifPossible(() => SchoolApi.getNumberDeletionRequests(schoolUuid))
  if (latest === schoolUuid && count !== undefined) deletionRequests.value = count
}
