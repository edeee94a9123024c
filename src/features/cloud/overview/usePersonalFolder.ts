import { ChannelsApi } from '@/api/ChannelsApi'
import { useLoad } from '@/core/http/useLoad'
import { me } from '@/models/people/me'

/** The channel whose cloud only its owner sees. Teachers have one. */
const findPersonal = async () =>
  me.value?.type === 'TEACHER' ? (await ChannelsApi.getChannelsPersonal()).data : undefined

export const usePersonalFolder = () => useLoad(() => me.value?.type, findPersonal)

/** Nobody else sees what lies there, or could be told of it. */
export const isPersonalCloud = async (cloudId: number) => (await findPersonal())?.cloud_id === cloudId
