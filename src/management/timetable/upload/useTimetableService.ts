import { TimetableApi } from '@/api/TimetableApi'
import { ifPossible } from '@/core/http/attempt'
import { useLoad } from '@/core/http/useLoad'
import { useManagementSchool } from '../../shared/useManagementSchool'

export interface ServedTimetable {
  /** A school may have no timetable yet. */
  id?: number
  /** the program that it comes from */
  provider?: string | null
  /** how the timetable service knows the school, as a header has it */
  token?: string
}

/** The timetable of the administered school, which is signed in at the service that takes timetable files. */
async function signIn(id: number): Promise<ServedTimetable> {
  const { code, provider } = (await TimetableApi.getTimetable(id)).data
  // an upload works without
  const login = await ifPossible(() => TimetableApi.postTimetableAuthLoginEnv({ code }, { withCredentials: false }))
  return { id, provider, token: login && `Bearer ${login.data.token}` }
}

export function useTimetableService() {
  const { school, hasFailed, fetchSchool } = useManagementSchool()
  const { data, failed, load } = useLoad(
    () => school.value && (school.value.timetable?.id ?? null),
    async (id): Promise<ServedTimetable | undefined> => (id ? signIn(id) : id === null ? {} : undefined),
  )
  return {
    school,
    timetable: data,
    hasFailed: () => hasFailed.value || failed.value,
    reload: () => (hasFailed.value ? fetchSchool() : load()),
  }
}
