import { defineStore } from 'pinia'
import { ref } from 'vue'
import { SchoolApi } from '@/api/SchoolApi'

/** Which school the administration works on. */
export const useManagementStore = defineStore('management', () => {
  const managementSchoolUuid = ref<string | null>(null)

  /** Loads a school whole, and makes it the one that the administration works on. */
  async function getSchoolExtended(uuid: string) {
    const school = await SchoolApi.getSchoolExtended(uuid)
    managementSchoolUuid.value = uuid
    return school
  }

  return { managementSchoolUuid, getSchoolExtended }
})
