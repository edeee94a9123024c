import { computed, ref } from 'vue'
import type { Id } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { ifPossible } from '@/core/http/attempt'
import { useLoad } from '@/core/http/useLoad'
import { entries } from '@/models/classbook/entries'
import { applyCached } from '@/models/records/applyCached'

/** What the class book keeps about a lesson: at first as it was stored, then as it is. */
export function useLessonEntry(lessonId: Id) {
  const id = ref<number>()

  const load = (useStored: boolean) =>
    applyCached(TimetableApi.getTimetableLessonsCBEntryByDate(lessonId), useStored, (data, asked, fresh) => {
      // what was loaded or saved since is newer than a stored copy
      if (fresh || !entries.find(data.id)) entries.insertOrUpdate(data, asked)
      id.value = data.id
    })

  const { failed, load: open } = useLoad(
    () => lessonId,
    () => load(true),
  )

  return {
    entry: computed(() => entries.find(id.value)),
    failed,
    open,
    /** After a change only what the platform says now counts. */
    refresh: () => ifPossible(() => load(false)),
  }
}
