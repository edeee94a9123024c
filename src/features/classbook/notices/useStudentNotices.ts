/*
 * Loads lesson, student and that day's notices whenever the ids in the address change. Lesson and
 * student go back to the caller through found before the notices are asked for. The notices
 * themselves go into the shared records; only their ids are kept here, and shown looks them up.
 */
import { computed, shallowRef } from 'vue'
import { useRoute } from 'vue-router'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { EntryReply, NoticeReply } from '@/api/replies/classbook'
import { useLoad } from '@/core/http/useLoad'
import { schoolTime } from '@/core/utils/dateTime'
import { d, dayjs } from '@/core/utils/dates'
import { fetchEntry } from '@/models/classbook/entries'
import { notices } from '@/models/classbook/notices'
import { users, type User } from '@/models/people/users'
import { moment } from '@/models/records/records'

interface Known {
  entry?: EntryReply
  user?: User
}

const fetchUser = async (entryId: string, userId: string) =>
  users.make((await ClassbookApi.getEntriesByIdUsersById(entryId, userId)).data.user as object)

/** What was noted about a student on the day of a lesson. The timetable may know lesson and student already. */
export function useStudentNotices(known: () => Known, found: (now: Required<Known>) => void) {
  const route = useRoute()
  // A shallowRef notices only a new array, so drop and put replace it and never change it in
  // place.
  const ids = shallowRef<readonly number[]>([])
  const param = (name: string) => String(route.params[name] ?? '')

  const { data, failed, load } = useLoad(
    () => [param('lessonId'), param('entryId'), param('userId')].join('/'),
    async (address) => {
      const [lessonId, entryId, userId] = address.split('/') as [string, string, string]
      // A default runs only for what known() leaves undefined, so nothing already there is fetched
      // again.
      const { entry = await fetchEntry(lessonId), user = await fetchUser(entryId, userId) } = known()
      found({ entry, user })
      // Taken before the request, so it marks when was asked, not when the reply came.
      const asked = moment()
      const day = dayjs(schoolTime(entry.begins_at))
      // A lesson at 08:10 on 6 May asks for all of 6 May.
      const params = { begins_at: d.timestamp(day.startOf('day')), ends_at: d.timestamp(day.endOf('day')) }
      const reply = await ClassbookApi.getNoticesUsersById(entry.classbook_id, userId, { params })
      ids.value = notices.insertOrUpdate(reply.data, asked).map(({ id }) => id)
      return { entry, user }
    },
  )
  const drop = (gone: number) => (ids.value = ids.value.filter((id) => id !== gone))

  return {
    data,
    failed,
    load,
    shown: computed(() => notices.findAll(ids.value)),
    drop,
    /** What was written last stands at the end. */
    put: ({ id }: NoticeReply) => (ids.value = [...ids.value.filter((one) => one !== id), id]),
  }
}
