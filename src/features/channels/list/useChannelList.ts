import { computed, ref, shallowRef } from 'vue'
import { useShown } from '@/core/utils/useShown'
import { waitFor } from '@/core/utils/wait'
import { usePagedList } from '@/kit/lists/usePagedList'
import { channels, fetchChatChannels, unreadIn } from '@/models/chat/channels'
import { updateUnreadCount } from '@/models/chat/unread'
import { me_id } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'
import { sectionsOf, type Sections } from './sections'

/** The chats of the signed-in user, as far as they are loaded, and how to load more. */
export function useChannelList() {
  const filterActive = ref(false)

  /** What a search has found. Other chats change meanwhile, but they belong to the whole list. */
  const hits = shallowRef<ReadonlySet<number>>()
  const shown = () => (hits.value ? channels.all().filter(({ id }) => hits.value!.has(id)) : channels.all())

  const isShown = useShown()
  // behind a chat, nothing is sorted or drawn
  const sections = computed<Sections>((old) => (old && !isShown.value ? old : sectionsOf(shown(), filterActive.value)))
  const length = computed(() => Object.values(sections.value).flat().length)

  const countUnread = () => channels.all().reduce((sum, channel) => sum + unreadIn(channel), 0)

  const fetch = (page: number, text: string) =>
    waitFor('loading channels', async () => {
      // who is signing out has no chats any more
      if (!me_id.value) return
      const useCache = !sections.value.active.length
      const reply = await fetchChatChannels(me_id.value, page, text, useCache, filterActive.value)
      if (text === list.search.value)
        hits.value = text
          ? new Set([...(page > 1 ? (hits.value ?? []) : []), ...reply.data.map(({ id }) => id)])
          : undefined
      // the hits of a search say nothing about the other chats
      if (!text) updateUnreadCount(countUnread())
      return reply
    })

  // a chat that was read leaves the unread ones, and the later pages move up
  const list = usePagedList({ fetch, pageSize: 9, count: () => length.value })

  function filterByUnread() {
    filterActive.value = !filterActive.value
    analytics.addEvent(`chat-filter-unread-${filterActive.value ? 'activated' : 'deactivated'}`)
    void list.reload()
  }

  return { filterActive, list, sections, length, filterByUnread }
}
