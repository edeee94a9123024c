import { defineStore } from 'pinia'
import { ref } from 'vue'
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
    async (uuid) => (uuid === undefined ? undefined : SchoolApi.getSchoolExtended(uuid)),
  )
  return { managementSchoolUuid, school, failed, load }
})
