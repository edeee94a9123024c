import { ChannelsApi } from '@/api/ChannelsApi'
import { useLoad } from '@/core/http/useLoad'
import { me } from '@/models/people/me'

/** The channel whose cloud only its owner sees. Teachers have one. */
export const usePersonalFolder = () =>
  useLoad(
    () => me.value?.type === 'TEACHER',
    async (isTeacher) => (isTeacher ? (await ChannelsApi.getChannelsPersonal()).data : undefined),
  )
