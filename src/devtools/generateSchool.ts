import { SampleSchoolApi, type SampleSchool, type SampleSchoolBody } from '@/api/SampleSchoolApi'
import { notice } from '@/core/notices/notices'
import { loadPage } from '@/core/routing/loadPage'
import { stored } from '@/core/utils/stored'
import { useRootStore } from '@/store/session/root'
import { deleteAllCaches } from '@/store/session/signOut'

/**
 * Has the platform make a school, and signs this browser in as its first user. The account switcher offers the others.
 * What else the browser has to forget or learn before, `prepare` does.
 */
export async function generateSchool(
  body: SampleSchoolBody,
  prepare: (school: SampleSchool) => unknown = () => {},
): Promise<void> {
  const { data } = await SampleSchoolApi.postSampleSchool(body)
  const school = data.schools?.school
  if (school) {
    stored<SampleSchool>('sampleSchoolData', {}).value = school
    await deleteAllCaches()
  }
  const [user] = Object.values(school?.users ?? {})
  if (!school || !user) return notice({ type: 'error', text: 'User couldnt´ be found', duration: 5000 })
  useRootStore().setToken({ authToken: user.access_token })
  await prepare(school)
  loadPage('/news')
}
