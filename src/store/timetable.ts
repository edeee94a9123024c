import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { TimetableApi } from '@/api/TimetableApi'
import { courses } from '@/models/timetable/courses'

/** What the timetable screens hand to one another. */
export const useTimetableStore = defineStore('timetable', () => {
  /** ids of the courses that the user may choose */
  const availableCourses = shallowRef<readonly number[]>([])
  const uploadProgress = shallowRef<Readonly<Record<string, { id: string; progress: number }>>>({})

  const showProgress = ({ id, progress }: { id: string; progress: number }) =>
    void (uploadProgress.value = { ...uploadProgress.value, [id]: { id, progress } })
  function endUpload(id: string): void {
    const { [id]: _, ...others } = uploadProgress.value
    uploadProgress.value = others
  }

  /** Loads the courses that somebody must choose from, if he must, or in any case. */
  async function getTimetableChange({ userId, overwrite = false }: { userId: number; overwrite?: boolean }) {
    const change = await TimetableApi.optionsTimetableAvailable(userId)
    if (!overwrite && !Number(change?.headers['need-change'] ?? 0)) return false
    const { data } = await TimetableApi.getTimetableAvailable(userId)
    courses.insertOrUpdate(Object.values(data.courses))
    availableCourses.value = Object.keys(data.courses).map(Number)
    return true
  }

  return {
    availableCourses,
    uploadProgress,
    showProgress,
    endUpload,
    getTimetableChange,
  }
})
