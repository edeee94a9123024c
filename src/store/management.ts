import { defineStore } from 'pinia'
import { ref } from 'vue'

/** Which school the administration works on. */
export const useManagementStore = defineStore('management', () => {
  const managementSchoolUuid = ref<string | null>(null)
  const SET_MANAGEMENT_SCHOOL = ({ uuid }: { uuid: string }) => void (managementSchoolUuid.value = uuid)

  return { managementSchoolUuid, SET_MANAGEMENT_SCHOOL, setManagementSchool: SET_MANAGEMENT_SCHOOL }
})
