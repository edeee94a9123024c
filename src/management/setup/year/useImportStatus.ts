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
