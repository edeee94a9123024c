import { computed, shallowRef, watch } from 'vue'
import { can } from '@/core/utils/can'
import { checkScheduledNews } from '@/models/news/news'
import { me, me_id } from '@/models/people/me'

/** By user. The last count stays, so that the feed does not jump when somebody comes back to it. */
const counts = shallowRef<Readonly<Record<number, number>>>({})

/** How many of the user's own news wait for their time. */
export function useScheduledCount() {
  async function count(userId: number | null) {
    if (!userId || !can('create-news', me.value)) return
    const counted = (length: number) => (counts.value = { ...counts.value, [userId]: length })
    try {
      counted(await checkScheduledNews(userId, 1, counted))
    } catch {
      // the next visit counts again
    }
  }
  // begins before the feed does, whose cards it would push down
  watch(me_id, count, { immediate: true })

  return computed(() => counts.value[me_id.value ?? 0] ?? 0)
}
