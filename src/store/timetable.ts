import type { Dayjs } from 'dayjs'
import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import { TimetableApi } from '@/api/TimetableApi'
import type { User } from '@/models/people/users'
import { courses } from '@/models/timetable/courses'

/** A notice for the class book that somebody is writing. */
export interface NoticeCreation {
  noticeMessage?: string
  category?: string | null
  date?: string
  localUsers?: readonly User[]
}

/** What the timetable screens hand to one another. */
export const useTimetableStore = defineStore('timetable', () => {
  /** ids of the courses that the user may choose */
  const availableCourses = shallowRef<readonly number[]>([])
  const substitutionChangeTime = shallowRef<Dayjs | null>(null)
  const uploadProgress = shallowRef<Readonly<Record<string, { id: string; progress: number }>>>({})
  const noticeCreation = ref<NoticeCreation>({})

  const showProgress = ({ id, progress }: { id: string; progress: number }) =>
    void (uploadProgress.value = { ...uploadProgress.value, [id]: { id, progress } })
  function endUpload(id: string): void {
    const { [id]: _, ...others } = uploadProgress.value
    uploadProgress.value = others
  }

  /** Keeps a copy. An empty notice counts, none changes nothing. */
  function keepNotice(notice?: NoticeCreation | null): void {
    if (notice) noticeCreation.value = { ...notice, ...(notice.localUsers && { localUsers: [...notice.localUsers] }) }
  }
  function keepNoticeUsers(users?: readonly User[]): void {
    if (users?.length) noticeCreation.value = { ...noticeCreation.value, localUsers: [...users] }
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
    substitutionChangeTime,
    uploadProgress,
    noticeCreation,
    showProgress,
    endUpload,
    keepNotice,
    keepNoticeUsers,
    getTimetableChange,
  }
})
