import { computed, ref, watch } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { EntryReply, NoticeReply } from '@/api/replies/classbook'
import type { Person } from '@/api/replies/people'
import { useLoad } from '@/core/http/useLoad'
import { can } from '@/core/utils/can'
import { schoolTime } from '@/core/utils/dateTime'
import { d } from '@/core/utils/dates'
import { newestOf } from '@/models/classbook/versions'
import { users } from '@/models/people/users'
import { keepFormDraft, readFormDraft } from '@/store/formDrafts'
import { draftPart, entryIdOf, type NoticeDraft } from './noticeDraft'

const fetchEntry = async (id: number) => (await ClassbookApi.getEntriesById(id)).data

/** Lists name some of the people only. The newest version in the history has them all. */
async function fetchAllUsers({ classbook_id, id }: NoticeReply): Promise<Person[]> {
  const { data } = await ClassbookApi.getNoticesHistoryById(classbook_id, id)
  return newestOf(data).users
}

/**
 * A notice that is being written. The draft holds only what the user has changed, so nothing that loads later can take
 * it away, and it waits at its lesson until it is saved.
 */
export function useNoticeEditor(notice: Partial<NoticeReply>, given?: EntryReply) {
  const entryId = entryIdOf(notice, given)
  const part = draftPart(notice)
  const classbook = given?.classbook_id || notice.classbook_id || 0
  const draft = ref<NoticeDraft>(readFormDraft(entryId, part) ?? {})
  const begun = { message: notice.message ?? '', category_uuid: notice.category_uuid ?? null }
  const change = (changed: NoticeDraft) => (draft.value = { before: begun, ...draft.value, ...changed })
  watch(draft, (now) => keepFormDraft(entryId, part, Object.keys(now).length ? now : undefined), { flush: 'sync' })

  const isShort = Boolean(notice.id) && (notice.users?.length ?? 0) < (notice.meta?.users_count ?? 0)
  /** He would take away the people whom he does not see. */
  const isBarred = isShort && !can('view-history', notice)

  const categories = useLoad(
    () => classbook,
    async (id) => (await ClassbookApi.getNoticesCategories(id)).data,
  )
  /** what saving needs */
  const needed = useLoad(
    () => entryId,
    async (id) => {
      const [entry, everybody] = await Promise.all([
        // the notices of a student's day come from several lessons
        given?.id === id ? given : fetchEntry(id),
        isShort && !isBarred ? fetchAllUsers(notice as NoticeReply) : (notice.users ?? []),
      ])
      return { entry, users: everybody.map((user) => users.make(user as object)) }
    },
  )

  const category = computed({
    get: () => {
      const { category = notice.category_uuid } = draft.value
      return category ?? (notice.id ? null : (categories.data.value?.[0]?.uuid ?? null))
    },
    set: (uuid) => change({ category: uuid }),
  })
  return {
    entryId,
    part,
    classbook,
    isBarred,
    categories,
    needed,
    /** how the notice was when the user began: the record changes under an open form */
    before: () => ({ ...(draft.value.before ?? begun), users: needed.data.value!.users.map((user) => user.id) }),
    message: computed({
      get: () => draft.value.message ?? notice.message ?? '',
      set: (message) => change({ message }),
    }),
    date: computed({
      get: () => {
        const lesson = given ?? needed.data.value?.entry
        return draft.value.date ?? d.timestamp(notice.occurred_at ?? (lesson && schoolTime(lesson.begins_at)))
      },
      set: (date) => change({ date }),
    }),
    category,
    chosenUsers: computed({
      get: () => draft.value.users ?? needed.data.value?.users ?? [],
      set: (chosen) => change({ users: chosen }),
    }),
    canSave: computed(
      () => !isBarred && Boolean(needed.data.value) && Boolean(categories.data.value || categories.failed.value),
    ),
    isChanged: computed(() => Object.keys(draft.value).length > 0),
    forget: () => (draft.value = {}),
  }
}
