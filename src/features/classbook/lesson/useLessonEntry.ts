import { computed, ref } from 'vue'
import type { Id } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { ifPossible } from '@/core/http/attempt'
import { entries } from '@/models/classbook/entries'
import { applyCached } from '@/models/records/applyCached'

/** What the class book keeps about a lesson: at first as it was stored, then as it is. */
export function useLessonEntry(lessonId: Id) {
  const id = ref<number>()
  const failed = ref(false)
  const isLoading = ref(false)

  const load = (useStored: boolean) =>
    applyCached(TimetableApi.getTimetableLessonsCBEntryByDate(lessonId), useStored, (data, asked, fresh) => {
      // what was loaded or saved since is newer than a stored copy
      if (fresh || !entries.find(data.id)) entries.insertOrUpdate(data, asked)
      id.value = data.id
    })

  async function open() {
    failed.value = false
    isLoading.value = true
    failed.value = !(await ifPossible(() => load(true)))
    isLoading.value = false
  }
  void open()

  return {
    entry: computed(() => entries.find(id.value)),
    failed,
    isLoading,
    open,
    /** After a change only what the platform says now counts. */
    refresh: () => ifPossible(() => load(false)),
  }
}
