import { defineStore } from 'pinia'
import { ref } from 'vue'
import { SchoolApi } from '@/api/SchoolApi'

/** Which school the administration works on. */
export const useManagementStore = defineStore('management', () => {
  const managementSchoolUuid = ref<string | null>(null)
  const SET_MANAGEMENT_SCHOOL = ({ uuid }: { uuid: string }) => void (managementSchoolUuid.value = uuid)

  /** Loads a school whole, and makes it the one that the administration works on. */
  async function getSchoolExtended(uuid: string) {
    const school = await SchoolApi.getSchoolExtended(uuid)
    SET_MANAGEMENT_SCHOOL({ uuid })
    return school
  }

  return { managementSchoolUuid, SET_MANAGEMENT_SCHOOL, setManagementSchool: SET_MANAGEMENT_SCHOOL, getSchoolExtended }
})
