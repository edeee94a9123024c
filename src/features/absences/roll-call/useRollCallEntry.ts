import { computed } from 'vue'
import { useRoute } from 'vue-router'
import type { EntryReply } from '@/api/replies/classbook'
import { TimetableApi } from '@/api/TimetableApi'
import { useLoad } from '@/core/http/useLoad'
import { entries } from '@/models/classbook/entries'
import { moment } from '@/models/records/records'

/** What the platform now has of a lesson; a stored copy would not do. */
export async function fetchEntry(lessonId: string): Promise<EntryReply> {
  const asked = moment()
  const { network } = await TimetableApi.getTimetableLessonsCBEntryByDate(lessonId)
  const { data } = await network
  entries.insertOrUpdate(data, asked)
  return data
}

/** The lesson whose roll the address wants to be called. */
export function useRollCallEntry(tell: (entry: EntryReply) => void) {
  const route = useRoute()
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
