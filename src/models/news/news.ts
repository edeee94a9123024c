import { ChannelsApi } from '@/api/ChannelsApi'
import type { NewsFile, NewsReply, NewsStatistics } from '@/api/replies/news'
import { UsersApi } from '@/api/UsersApi'
import { forgetStored, setStoredStatistics } from '@/core/http/cacheHttp'
import { asWritten } from '@/core/http/platformTime'
import { same } from '@/core/utils/same'
import { readableName } from '@/core/utils/fileNames'
import { me_id } from '@/models/people/me'
import { moment, Records } from '@/models/records/records'
import { pairs } from '@/models/records/relations'

/** A news item. One that is being written has no id yet. */
export type News = Omit<NewsReply, 'id'> & { id: number | null }

const readable = (file: NewsFile): NewsFile => ({ ...file, name: readableName(file.name) })

/**
 * Channels and people inside an item stay there as they came: they are cut short, and must not replace those that we
 * know better.
 */
export const news = new Records<News>({
  name: 'news',
  key: 'id',
  blank: () => ({
    id: null,
    title: null,
    content: '',
    content_rendered: '',
    updated_at: '',
    publish_at: null,
    attachments: [],
    preview_image: -1,
    is_public: false,
    is_confirmable: false,
    is_notifiable: true,
    is_official: false,
    has_translations: false,
    has_emergency_sms: false,
    is_pinned: false,
    meta: {},
    user_id: null,
    preview: null,
    files: [],
    user_ids: [],
    can: {},
    survey_form_id: null,
    survey_uuid: null,
    survey: null,
    channels: [],
    users: [],
    user: null,
  }),
  read: { attachments: (files) => files.map(readable) },
})

/** Which channels an item is for. */
export const newsChannel = pairs('newsChannel', 'news_id', 'channel_id')

news.onInline('channels', {
  after: (channels, item) =>
    newsChannel.insertOrUpdate(
      (channels as News['channels']).map(({ id }) => ({ news_id: Number(item.id), channel_id: id })),
    ),
})

/** What was published or changed since a moment, "2024-11-14 15:00:17". */
export const fetchByDate = async (stamp: string) =>
  (await UsersApi.getNewsFeedPaginatedUpdatedAt('self', 1, stamp, { showMessages: false })).data

/** An item as it is now. All screens that have it show it so. */
export async function fetchById(id: number): Promise<NewsReply> {
  const asked = moment()
  const { data } = await ChannelsApi.getChannelNewsById(id)
  // a vote or a confirmation of meanwhile is newer
  news.insertOrUpdate(data, asked)
  return data
}

/** How many items wait for their time. `before` hears the number of the last time, if there is one. */
export async function checkScheduledNews(
  user: number | 'self',
  page = 1,
  before?: (count: number) => void,
): Promise<number> {
  const { data, network } = await UsersApi.getNewsFeedPaginatedScheduled(user, page)
  before?.(data.length)
  return (await network).data.length
}

/** So that the feed does not show an item again that was deleted. */
export const clearFetchingCache = (user: number | 'self') => forgetStored(UsersApi.newsFeedPaginatedUrl(user, 1))

/** Says that the user has read an item. No other screen asks him again. */
export async function confirmReadStatus(newsId: number): Promise<void> {
  await ChannelsApi.putChannelConfirmNewsById(newsId)
  const { meta, can } = news.find(newsId) ?? news.make()
  news.update(newsId, { meta: { ...meta, is_confirmed: true }, can: { ...can, confirm: 0 } })
}

export const togglePin = (newsId: number, body: { is_pinned: boolean }) =>
  ChannelsApi.putChannelPinNewsById(newsId, body)

export const updateCachedStats = (
  { news_id, statistics }: { news_id: number; statistics: NewsStatistics },
  user: number | 'self',
  page: number,
) => setStoredStatistics(UsersApi.newsFeedPaginatedUrl(user, page), news_id, statistics)

const stateOf = ({ id, updated_at }: Pick<NewsReply, 'id' | 'updated_at'>) => `${id} ${updated_at}`
const answered = new Set<string>()
/** The author of this item knows that it is out. No lost answer is about it. */
export const noteAnswered = (item: NewsReply) => void answered.add(stateOf(item))

export async function create(item: object): Promise<NewsReply> {
  const { data } = await ChannelsApi.postChannelNews(item)
  news.insertOrUpdate(data)
  return data
}

interface Sent extends Pick<News, 'title' | 'content' | 'publish_at'> {
  /** the ids of whom it is for */
  channels: readonly (string | number)[]
  users: readonly (string | number)[]
}

/** What is certainly with the platform by now: published since a moment, or waiting for its time. */
export async function findSent(item: Sent, since: Date): Promise<NewsReply | undefined> {
  const found = item.publish_at
    ? (await (await UsersApi.getNewsFeedPaginatedScheduled('self', 1)).network).data
    : await fetchByDate(asWritten(since))
  const words = ({ title, content }: Pick<News, 'title' | 'content'>) => [title?.trim() || null, content.trim()]
  /** The same words may have gone to another class before. People named alone may stand among the groups. */
  const isForThem = ({ channels }: NewsReply) => {
    const ids = channels.map(({ id }) => String(id))
    const areIn = item.channels.every((id) => ids.includes(String(id)))
    return areIn && (item.users.length > 0 || ids.length === item.channels.length)
  }
  const isOpen = (sent: NewsReply) => sent.user_id === me_id.value && !answered.has(stateOf(sent))
  return found.find((sent) => isOpen(sent) && same(words(sent), words(item)) && isForThem(sent))
}

export async function updateById(id: number, item: object): Promise<NewsReply> {
  const { data } = await ChannelsApi.putChannelNewsById(id, item)
  news.insertOrUpdate(data)
  return data
}

export async function deleteById(id: number): Promise<void> {
  await ChannelsApi.deleteChannelNewsById(id)
  news.delete(id)
}
