/*
 * Binds the generic edit form to one school: it reads the extended record, writes it back whole
 * and passes the saved data on to the management store.
 */
import type { SchoolReply } from '@/api/replies/people'
import { SchoolApi } from '@/api/SchoolApi'
import type { CallOptions } from '@/core/http/http'
import { useEdited } from '@/core/http/useEdited'
import { useManagementStore } from '@/store/management'

/** The administered school in a form. Saved, the other screens have it too. */
export function useSchoolForm(school: () => SchoolReply, options?: () => CallOptions) {
  const management = useManagementStore()
  return useEdited({
    record: school,
    read: async () => ({ data: await SchoolApi.getSchoolExtended(school().uuid) }),
    async write(data) {
      await SchoolApi.putSchool(data, options?.())
      // Another school may be administered by the time the answer arrives; its data must not be
      // overwritten.
      if (management.managementSchoolUuid === data.uuid) management.change(data)
      return data
    },
  })
}
