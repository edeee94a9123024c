import { watch } from 'vue'
import { useRouter } from 'vue-router'
import { ManagementApi } from '@/api/ManagementApi'
import { useLoad } from '@/core/http/useLoad'
import { useManagementSchool } from '../../shared/useManagementSchool'

/** What the platform holds of the new list of users: its name, and what it will change. */
export function useImportStatus() {
  const { schoolUuid } = useManagementSchool()
  const {
    data: status,
    failed,
    load,
  } = useLoad(
    () => schoolUuid,
    async (uuid) => (await ManagementApi.getCsvImportStatus(uuid)).data,
  )
  return { schoolUuid, status, failed, load }
}

/** The same, for steps that need a list. It has gone when another window has removed it, or carried out the change. */
export function useListOfChange() {
  const router = useRouter()
  const { fetchSchool } = useManagementSchool()
  const found = useImportStatus()
  watch(found.status, (now) => {
    if (!now || now.meta?.file_name) return
    // the school may be in its new year by now
    void fetchSchool()
    void router.replace({ name: 'school-year-change-introduction' })
  })
  return found
}
