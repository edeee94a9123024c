import { computed, ref, watch } from 'vue'
import { usePagedList } from '@/kit/lists/usePagedList'
import { fetchByChannel, message, type Message } from '@/models/chat/message'
import { analytics } from '@/native/analytics/analytics'

/** The notifications of the personal chat, newest first. */
export function useNotifications(chatId: () => number) {
  const isFiltering = ref(false)
  /** Older ones that are stored from another day stay back until the pages between are loaded too. */
  const shownFrom = ref('')

  const rows = computed(() =>
    message
      .where('chat_id', chatId())
      .filter(({ created_at, is_read }) => (created_at ?? '') >= shownFrom.value && !(isFiltering.value && is_read))
      .reverse(),
  )

  async function fetchNotifications(page: number) {
    const unreadOnly = isFiltering.value
    const latest = message.where('chat_id', chatId()).at(-1)?.created_at
    const reply = await fetchByChannel(chatId(), page, unreadOnly)
    // the answer of the other list says nothing about where this one ends
    if (unreadOnly !== isFiltering.value) return reply
    const oldest = reply.data.at(-1)?.created_at
    // of those that were there before, none counts any more
    if (page === 1) shownFrom.value = oldest ?? (latest ? `${latest} ` : '')
    else if (oldest) shownFrom.value = oldest
    return reply
  }

  const list = usePagedList({ fetch: fetchNotifications })
  watch(isFiltering, (on) => {
    analytics.addEvent(`notification-centre-unread-filter-${on ? 'on' : 'off'}`)
    void list.reload()
  })

  // what leaves the filtered list makes the later pages begin elsewhere
  const wasRead = ({ uuid, is_read }: Message) => !is_read && message.find(uuid)?.is_read
  watch(rows, (_, before) => isFiltering.value && before.some(wasRead) && list.reload())

  return { rows, isFiltering, list }
}
