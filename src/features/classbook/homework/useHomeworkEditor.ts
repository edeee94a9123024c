/*
 * Backs the form for a new or existing homework and saves what it holds. Message, effort and due
 * date are read from the draft first, then from the homework, then from a default; their setters
 * go through `change`, and a watcher stores the draft each time. For a homework without a date the
 * next lesson of the course is searched in the background, and `save` waits for that search if no
 * day was chosen. Saving leaves the draft alone: `forget` is what empties it.
 */
import { computed, ref, watch } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { HomeworkBody, HomeworkReply, SourceEntry } from '@/api/replies/classbook'
import { TimetableApi } from '@/api/TimetableApi'
import { asWritten, withZone } from '@/core/http/platformTime'
import { saveChange } from '@/core/http/saveChange'
import { useSendOnce } from '@/core/http/sendOnce'
import { useLoad } from '@/core/http/useLoad'
import { can } from '@/core/utils/can'
import { schoolTime } from '@/core/utils/dateTime'
import { d, dayjs } from '@/core/utils/dates'
import { readPresent } from '@/models/classbook/versions'
import { isCancelled } from '@/models/timetable/gridLessons'
import { keepFormDraft, readFormDraft } from '@/store/formDrafts'
import { useOpenTry } from '../shared/useOpenTry'
import { USUAL_EFFORT } from './effort'

/** What can be changed of one. */
const changeable = ({ message = '', effort = null, expires_at }: Partial<HomeworkReply>) => ({
  message,
  effort,
  expires_at: d.timestamp(expires_at && schoolTime(expires_at)),
})

/**
 * A field that is missing was not touched. That differs from `effort: null`, which is a choice of
 * its own.
 */
interface HomeworkDraft {
  /** how the homework was when he began */
  before?: ReturnType<typeof changeable>
  message?: string
  effort?: number | null
  /** as "YYYY-MM-DD HH:mm:ss" */
  dueDate?: string
}

/**
 * A new homework has no id yet, so there is one draft for it per lesson; number 12 has its own
 * under "homework-12".
 */
export const homeworkPart = (homework: Partial<HomeworkReply>) => (homework.id ? `homework-${homework.id}` : 'homework')

const weeks = 6

/** The day of the course's next lesson, if it has one soon. */
async function nextLesson({ course, ends_at }: SourceEntry): Promise<string | undefined> {
  if (!course) return undefined
  // The search begins on the day after the lesson, so another lesson on the same day is not found.
  // For one that ends on 6 May 2024 it covers 7 May to 18 June.
  const from = dayjs(schoolTime(ends_at)).add(1, 'day')
  const days = [from, from.add(weeks, 'week')].map((day) => d.yearlong_month_date(day)) as [string, string]
  const { data } = await TimetableApi.getTimetableCoursesTimetable(course.id, ...days)
  const lessons = data.lessons.filter((lesson) => !isCancelled(lesson))
  if (!lessons.length) return undefined
  // The earliest is picked whatever the order of the reply. `begins_at` counts seconds, hence the
  // factor 1000 below.
  const first = Math.min(...lessons.map(({ begins_at }) => begins_at))
  return d.timestamp(dayjs(asWritten(new Date(first * 1000))).startOf('day'))
}

/** A homework that is being written. The draft holds what the user has changed, and waits at its lesson until it is saved. */
export function useHomeworkEditor(homework: Partial<HomeworkReply>, entry: SourceEntry) {
  const part = homeworkPart(homework)
  const draft = ref<HomeworkDraft>(readFormDraft(entry.id, part) ?? {})
  // `before` is taken at the first change and then kept, because the spread draft overrides the
  // fresh copy. `amend` needs that early state to compare with.
  const change = (changed: HomeworkDraft) =>
    (draft.value = { before: changeable(homework), ...draft.value, ...changed })
  const keep = (now: HomeworkDraft) => keepFormDraft(entry.id, part, Object.keys(now).length ? now : undefined)
  watch(draft, keep, { flush: 'sync' })

  const { data: nextDay, failed } = useLoad(
    () => entry,
    async (lesson) => (homework.expires_at ? '' : ((await nextLesson(lesson)) ?? '')),
  )
  const isSearching = computed(() => nextDay.value === undefined && !failed.value)
  const tomorrow = dayjs().add(1, 'day')
  const begin = dayjs(schoolTime(entry.begins_at))
  const stored = homework.expires_at && d.timestamp(schoolTime(homework.expires_at))
  // The day to fall back on: the stored one, else the day of the lesson, but not before tomorrow.
  const otherwise = stored ?? d.timestamp(begin.isAfter(tomorrow) ? begin : tomorrow)

  const message = computed({
    get: () => draft.value.message ?? homework.message ?? '',
    set: (text) => change({ message: text }),
  })
  const effort = computed({
    get: () => {
      // The default steps in for undefined only, so a null in the draft survives. An existing
      // homework without an effort stays without one, and a new one begins at 30.
      const { effort = homework.id ? (homework.effort ?? null) : USUAL_EFFORT } = draft.value
      return effort
    },
    set: (minutes) => change({ effort: minutes }),
  })
  const dueDate = computed({
    get: () => draft.value.dueDate ?? (nextDay.value || otherwise),
    // Picking the day that already shows leaves the draft untouched, so the form does not count as
    // changed.
    set: (date) => date !== dueDate.value && change({ dueDate: date }),
  })

  /** A day at school, wherever the device is. Who leaves it as it is moves nothing. */
  const expiryOf = (due: string) => (due === stored ? dayjs(homework.expires_at).format() : withZone(d.timestamp(due)))
  const body = (): HomeworkBody => ({
    source_entry_id: homework.entry_id ?? entry.id,
    effort: effort.value,
    expires_at: expiryOf(dueDate.value),
    message: message.value,
    ...(entry.course && { course_id: entry.course.id }),
  })
  const edit = async (id: number, wanted = body()) =>
    (await ClassbookApi.putHomeworksById(entry.classbook_id, id, wanted)).data
  const { since, isNew } = useOpenTry(entry.id, part, () => entry.homeworks ?? [])
  const create = useSendOnce(
    async (wanted: HomeworkBody) =>
      (await ClassbookApi.postHomeworks(entry.classbook_id, { ...wanted, message: wanted.message || undefined })).data,
    async (_, { message: sent }) => {
      const { homeworks } = (await ClassbookApi.getEntriesById(entry.id)).data
      // Recognizes a homework that arrived although its answer was lost: it is new at this lesson
      // and has the very text that was sent.
      return homeworks.find((other) => isNew(other) && other.message === sent)
    },
    ({ id }, wanted) => edit(id, wanted),
    since,
  )

  const amend = (id: number) =>
    saveChange({
      before: draft.value.before ?? changeable(homework),
      written: { message: message.value, effort: effort.value, expires_at: dueDate.value },
      read: () => readPresent(() => ClassbookApi.getHomeworksHistoryById(entry.classbook_id, id), changeable),
      // `body()` contributes the ids here; message, effort and date come from the values handed
      // in.
      write: ({ expires_at, ...data }) => edit(id, { ...body(), ...data, expires_at: expiryOf(expires_at) }),
    })

  /** Nothing when he would rather not replace what somebody else has written. */
  async function save(): Promise<HomeworkReply | undefined> {
    // on a slow line the day is not known yet, and any other would be wrong
    if (!draft.value.dueDate && isSearching.value)
      await new Promise<unknown>((found) => watch(isSearching, found, { once: true }))
    // The body is built after the wait, so it holds the day that was found, or the fallback if
    // there was none.
    if (!homework.id) return create(body())
    return can('view-history', homework) ? amend(homework.id) : edit(homework.id)
  }

  return {
    message,
    effort,
    dueDate,
    /** whether that is the day of the next lesson */
    isNextLesson: computed(() => Boolean(nextDay.value) && dayjs(dueDate.value).isSame(nextDay.value, 'day')),
    isSearching,
    save,
    isChanged: computed(() => Object.keys(draft.value).length > 0),
    // The watcher sees an empty draft and stores undefined in its place, so nothing is left at the
    // lesson.
    forget: () => (draft.value = {}),
  }
}
