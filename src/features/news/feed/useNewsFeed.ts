import { ref } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import type { NewsReply } from '@/api/replies/news'
import { UsersApi } from '@/api/UsersApi'
import { cacheHttp } from '@/core/http/cacheHttp'
import { isStarting } from '@/core/http/earlyAnswers'
import { afterPaint } from '@/core/utils/afterPaint'
import { d } from '@/core/utils/dates'
import { useListener } from '@/core/utils/useListener'
import { usePagedList } from '@/kit/lists/usePagedList'
import { fetchByDate } from '@/models/news/news'
import { me_id } from '@/models/people/me'
import { moment } from '@/models/records/records'
import { useNewsPages } from './useNewsPages'

/** So far down, in pixels, one doesn't see what comes in at the top. */
const outOfSight = 500

/** The news of the signed-in user, or those of one channel. They are checked whenever he comes back to the window. */
export function useNewsFeed(channelId: number | null) {
  const { items, fetchPage, putAhead } = useNewsPages((page) =>
    channelId
      ? cacheHttp<NewsReply[]>(ChannelsApi.channelsByIdNewsUrl(channelId, page))
      : UsersApi.getNewsFeedPaginated(me_id.value!, page),
  )
  const lastUpdateDate = ref('')
  const updatesCount = ref(0)

  async function fetchNews(page: number) {
    const former = lastUpdateDate.value
    if (page === 1) lastUpdateDate.value = d.timestamp()
    // the frame shows while an old phone still draws them
    if (isStarting()) await new Promise<void>((pass) => afterPaint(pass))
    try {
      return await fetchPage(page)
    } catch (failure) {
      lastUpdateDate.value = former
      throw failure
    }
  }

  const list = usePagedList({ fetch: fetchNews, pageSize: 5, count: () => items.value.length })

  /** By the platform's clock: that of the device may be wrong, or show the time of another country. */
  const latestChange = () =>
    items.value
      .flatMap(({ updated_at, publish_at }) => [updated_at, publish_at ?? ''])
      .sort()
      .at(-1)
  const isNew = ({ id, updated_at }: NewsReply) =>
    !items.value.some((known) => known.id === id && known.updated_at === updated_at)

  /** The feed tells what came since. Of a channel the first page does: whoever reads further down keeps his place. */
  const fetchLatest = async (since: string) =>
    channelId
      ? (await ChannelsApi.getChannelsByIdNews(channelId, 1, { showMessages: false })).data
      : fetchByDate(d.timestamp(since))

  async function checkNewsOnComeBack() {
    const latest = latestChange()
    // without a success so far there is nothing to compare with
    if (!latest || !lastUpdateDate.value) return list.reload()
    const time = d.timestamp()
    const asked = moment()
    try {
      const found = (await fetchLatest(latest)).filter(isNew)
      lastUpdateDate.value = time
      if (!found.length) return
      putAhead(found, asked)
      if (scrollY >= outOfSight) updatesCount.value = found.length
    } catch {
      // the next return asks again, from the same time on
    }
  }
  useListener(window, 'focus', checkNewsOnComeBack)

  return { items, list, lastUpdateDate, updatesCount }
}
