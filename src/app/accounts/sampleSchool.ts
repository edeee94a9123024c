import type { SampleSchool, SampleUser } from '@/api/SampleSchoolApi'
import { loadPage } from '@/core/routing/loadPage'
import { stored } from '@/core/utils/stored'
import { writePing } from '@/store/session/keepAlivePing'
import { deleteAllCaches } from '@/store/session/signOut'

const key = 'sampleSchoolData'

export const readSampleSchool = () => stored<SampleSchool>(key, {}).value

/** Everybody with his label; a later one takes the place of an equal earlier one. */
export const usersOf = ({ users = {} }: SampleSchool): [string, SampleUser][] => [
  ...new Map([users, ...Object.values(users).map(({ childs = {} }) => childs)].flatMap(Object.entries<SampleUser>)),
]

/** Signs in as this person, in a browser that knows nothing else. */
export async function becomeSampleUser({ access_token }: SampleUser, school: SampleSchool) {
  const kept = ['file_download_key', 'multiple_users'].map((name) => [name, localStorage.getItem(name)] as const)
  localStorage.clear()
  for (const [name, value] of kept) if (value) localStorage.setItem(name, value)
  localStorage.setItem('auth_token', access_token)
  localStorage.setItem(key, JSON.stringify(school))
  // or the next page would take this browser for one that was closed, if the sample school's edition looks for that
  writePing()
  await deleteAllCaches()
  loadPage('/news')
}
