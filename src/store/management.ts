import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { SchoolReply } from '@/api/replies/people'
import { SchoolApi } from '@/api/SchoolApi'
import { useLoad } from '@/core/http/useLoad'

/**
 * The school that the administration works on, whole and as the server sent it: forms send it back. All who read it share
 * one request. Of the school before nothing stays.
 */
export const useManagementStore = defineStore('management', () => {
  const managementSchoolUuid = ref<string>()
  const {
    data: school,
    failed,
    load,
  } = useLoad(
    () => managementSchoolUuid.value,
    async (uuid): Promise<SchoolReply | undefined> => {
      if (uuid === undefined) return undefined
      const before = school.value
      const sent = await SchoolApi.getSchoolExtended(uuid)
      // what was stored meanwhile is newer than this answer
      return school.value === before ? { ...before, ...sent } : { ...sent, ...school.value }
    },
  )

  /** Takes over what the server has stored: forms send the whole record back, and would undo it. */
  function change(stored: Partial<SchoolReply>): void {
    if (school.value) school.value = { ...school.value, ...stored }
  }
  return { managementSchoolUuid, school, failed, load, change }
})
