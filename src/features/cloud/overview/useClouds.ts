import { UsersApi } from '@/api/UsersApi'
import { cacheHttp } from '@/core/http/cacheHttp'
import { usePagedList, type PagedList } from '@/kit/lists/usePagedList'
import { channels, type Channel } from '@/models/chat/channels'
import { me_id } from '@/models/people/me'

/** The groups whose clouds the user can reach. The beginning shows at once as it was at the last visit. */
export function useClouds(): PagedList<Channel> {
  const make = (found: readonly Channel[]) => found.map((channel) => channels.make(channel))
  const list = usePagedList<Channel>({
    async fetch(page, search) {
      const address = `${UsersApi.channelsCloudUrl(me_id.value!)}&page=${page}&search=${encodeURIComponent(search)}`
      const { data, network } = await cacheHttp<Channel[]>(address)
      if (page === 1 && search === list.search.value) list.rows.value = make(data)
      const reply = await network
      return { ...reply, data: make(reply.data) }
    },
  })
  return list
}
