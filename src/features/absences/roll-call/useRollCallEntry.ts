/*
 * Loads the lesson named by the route and hands it to `tell`. Only its id is kept, so the returned
 * `entry` is looked up in the store and follows later changes there.
 */
import { computed } from 'vue'
import { useRoute } from 'vue-router'
import type { EntryReply } from '@/api/replies/classbook'
import { useLoad } from '@/core/http/useLoad'
import { entries, fetchEntry } from '@/models/classbook/entries'

/** The lesson whose roll the address wants to be called. */
export function useRollCallEntry(tell: (entry: EntryReply) => void) {
  const route = useRoute()
  // Vue passes the previous value in: without a lesson in the address, the last id stays.
  const lessonId = computed<string>((before = '') => String(route.params['lessonId'] ?? before))
  const { data, failed, load } = useLoad(
    () => lessonId.value,
    async (id) => {
      const entry = await fetchEntry(id)
      tell(entry)
      return entry.id
    },
  )
  return { entry: computed(() => entries.find(data.value)), failed, load }
}
