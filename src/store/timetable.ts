import type { Dayjs } from 'dayjs'
import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { TimetableApi } from '@/api/TimetableApi'
import { dayjs } from '@/core/utils/dates'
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
  const available_courses = shallowRef<readonly number[]>([])
  const substitutionChangeTime = shallowRef<Dayjs | null>(null)
  const uploadProgress = shallowRef<Readonly<Record<string, { id: string; progress: number }>>>({})
  const noticeCreation = ref<NoticeCreation>({})

  const SET_AVAILABLE_COURSES = (ids: readonly number[]) => void (available_courses.value = ids)
  const SET_SUBSTITUTION_TIME = (time?: string | number | Dayjs | null) =>
    void (substitutionChangeTime.value = time ? dayjs(time) : null)
  const SET_FILE_UPLOAD_PROGRESS = ({ id, progress }: { id: string; progress: number }) =>
    void (uploadProgress.value = { ...uploadProgress.value, [id]: { id, progress } })
  function SET_PENDING_FILE_UPLOAD({ id }: { id: string }): void {
    const { [id]: _, ...others } = uploadProgress.value
    uploadProgress.value = others
  }

  /** Keeps a copy. An empty notice counts, none changes nothing. */
  function SET_NOTICE_CREATION(notice?: NoticeCreation | null): void {
    if (notice) noticeCreation.value = { ...notice, ...(notice.localUsers && { localUsers: [...notice.localUsers] }) }
  }
  function SET_NOTICE_CREATION_USERS(users?: readonly User[]): void {
    if (users?.length) noticeCreation.value = { ...noticeCreation.value, localUsers: [...users] }
  }

  /** Loads the courses that somebody must choose from, if he must, or in any case. */
  async function getTimetableChange({ userId, overwrite = false }: { userId: number; overwrite?: boolean }) {
    const change = await TimetableApi.optionsTimetableAvailable(userId)
    if (!overwrite && !Number(change?.headers['need-change'] ?? 0)) return false
    const { data } = await TimetableApi.getTimetableAvailable(userId)
    courses.insertOrUpdate(Object.values(data.courses))
    SET_AVAILABLE_COURSES(Object.keys(data.courses).map(Number))
    return true
  }

  return {
    available_courses,
    substitutionChangeTime,
    uploadProgress,
    noticeCreation,
    NOTICE_CREATION: computed(() => noticeCreation.value),
    SET_AVAILABLE_COURSES,
    SET_SUBSTITUTION_TIME,
    SET_FILE_UPLOAD_PROGRESS,
    SET_PENDING_FILE_UPLOAD,
    SET_NOTICE_CREATION,
    SET_NOTICE_CREATION_USERS,
    getTimetableChange,
    shouldCourseSelection: (userId: number) => getTimetableChange({ userId }),
  }
})
