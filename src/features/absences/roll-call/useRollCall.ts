import { computed, shallowReactive } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { AbsenceTypeReply, EntryReply, EntryUser } from '@/api/replies/classbook'
import { tellFailure } from '@/core/http/attempt'
import { isRefused, isRequestError } from '@/core/http/requestError'
import { isAsShown } from '@/core/http/saveChange'
import { useTask } from '@/core/http/useTask'
import { tellOnce } from '@/core/notices/tellOnce'
import { textsOf } from '@/core/text/texts'
import { dayjs } from '@/core/utils/dates'
import { useListener } from '@/core/utils/useListener'
import { useRefresh } from '@/core/utils/useRefresh'
import { usePagedList } from '@/kit/lists/usePagedList'
import { attendances, type Attendance } from '@/models/classbook/attendances'
import { entries } from '@/models/classbook/entries'
import { moment } from '@/models/records/records'
import { analytics } from '@/native/analytics/analytics'
import { outlivePage } from '@/store/outlivePage'

/** An older list may lack a sick note that has come since: many come while the roll is called. */
const FRESH = 10_000

/** "sending" until the platform has answered, "unsaved" when it could not be reached. */
export type Mark = 'sending' | 'unsaved'

/**
 * Who is in a lesson, and the taps of the teacher. What a tap says holds once the platform has it; one that did not get
 * there is kept and sent again.
 */
export function useRollCall(entry: () => EntryReply) {
  const { id, classbook_id } = entry()
  const { t } = textsOf('classbook.absences.overview')
  const marks = shallowReactive(new Map<number, Mark>())
  const running = new Set<Promise<void>>()

  /** in which list somebody stands: where the teacher found him, until the lists are loaded again */
  const places = new Map<number, boolean>()
  let listedAt = 0
  const list = usePagedList<{ id: number }>({
    async fetch(page, search) {
      const asked = moment()
      listedAt = Date.now()
      const { data, meta } = await ClassbookApi.getEntriesUsersByIdPaginatedSearch(id, page, search)
      attendances.insertOrUpdate(
        data.map((row) => ({ ...row, entry_id: id })),
        asked,
      )
      for (const { user_id, is_absent } of data) places.set(user_id, is_absent)
      // the line holds again
      void sendUnsaved()
      return { data: data.map(({ user_id }) => ({ id: user_id })), meta }
    },
  })
  const isConfirmed = computed(() => Boolean(entry().meta.is_absence_checked))
  const rows = computed(() => attendances.findAll(list.rows.value.map((row) => `${id}|${row.id}`)))
  /** Who was tapped without an answer would count as present after a phone has ended the page. */
  const tapped = computed({
    get: () => [...marks.keys()],
    set(users) {
      if (!isConfirmed.value) for (const user of users) marks.set(user, 'unsaved')
    },
  })
  outlivePage(id, 'absent', tapped)
  const isPlacedAbsent = (row: Attendance) => (isConfirmed.value ? row.is_absent : places.get(row.user_id))

  /** The counts come from the platform, and follow each of its answers. */
  function apply(changed: EntryUser, before?: EntryUser): void {
    attendances.insertOrUpdate({ ...changed, entry_id: id })
    // whoever has left the roll call may have confirmed it since, which `entry` does not hear of any more
    const meta = entries.find(id)?.meta
    if (!meta || changed.is_absent === before?.is_absent) return
    const gone = changed.is_absent ? 1 : -1
    const present = (meta.students_present ?? 0) - gone
    const absent = (meta.students_absent ?? 0) + gone
    entries.update(id, { meta: { ...meta, students_present: present, students_absent: absent } })
  }

  const stateOf = ({ is_absent, absence }: EntryUser) => [
    is_absent,
    absence?.begins_at ?? null,
    absence?.ends_at ?? null,
    absence?.type_id ?? null,
  ]
  /** Before more is said about somebody: a colleague or a parent may have reported something since the list came. */
  const isUnchanged = (row: Attendance) =>
    isAsShown(stateOf(row), async () => {
      const { data } = await ClassbookApi.getEntriesByIdUsersById(id, row.user_id)
      apply(data, row)
      return stateOf(data)
    })

  let type: Promise<AbsenceTypeReply | undefined> | undefined
  /** Taps may come before the types are there. */
  const standardType = () =>
    (type ??= ClassbookApi.getAbsenceTypes(classbook_id).then(
      ({ data }) => data.find(({ key }) => key === 'missing') ?? data[0],
      (failure: unknown) => {
        type = undefined
        throw failure
      },
    ))
  standardType().catch(() => {})

  async function send(user: number): Promise<void> {
    // who was tapped before the page ended may stand further down than the list has been loaded
    const row = attendances.find(`${id}|${user}`)
    // a tap may have got there though its answer was lost
    const mayDiffer = marks.get(user) === 'unsaved' || Date.now() - listedAt > FRESH
    marks.set(user, 'sending')
    try {
      const wanted = await standardType()
      if (!wanted) return void marks.delete(user)
      const present = mayDiffer ? (await ClassbookApi.getEntriesByIdUsersById(id, user)).data : undefined
      if (present?.is_absent) apply(present, row ?? present)
      else {
        const body = { begins_at: dayjs(entry().begins_at).toISOString(), type_id: wanted.id }
        apply((await ClassbookApi.postEntriesAbsentByIdUsersById(id, user, body)).data, row ?? present)
        const { category: absenceCategory, state: absenceState } = wanted
        analytics.addEvent('classbook-entry-unconfirmed-toggle-user-absent', { absenceCategory, absenceState })
      }
      marks.delete(user)
    } catch (failure) {
      tellFailure(failure)
      if (isRefused(failure)) marks.delete(user)
      else marks.set(user, 'unsaved')
      if (!isRequestError(failure)) throw failure
    }
  }

  function markAbsent(user: number): Promise<void> {
    if (marks.get(user) === 'sending') return Promise.resolve()
    const work = send(user).finally(() => running.delete(work))
    running.add(work)
    return work
  }

  const hasUnsaved = () => [...marks.values()].includes('unsaved')
  const unsaved = computed(hasUnsaved)
  /** Waits until each tap has its answer, also those that come meanwhile. */
  async function settle(): Promise<void> {
    while (running.size) await Promise.all([...running])
  }
  async function sendUnsaved(): Promise<void> {
    await settle()
    const again = [...marks].filter(([, mark]) => mark === 'unsaved')
    await Promise.all(again.map(([user]) => markAbsent(user)))
    // the list may have begun to send them a moment ago
    await settle()
  }
  useRefresh(sendUnsaved, () => unsaved.value)
  useListener(window, 'beforeunload', (event) => marks.size > 0 && event.preventDefault())

  const { run: confirm, isRunning: isConfirming } = useTask(async () => {
    await sendUnsaved()
    // those would count as present
    if (hasUnsaved()) return tellOnce(t('some_not_saved'))
    const { data } = await ClassbookApi.putEntriesById(id, { is_absence_checked: true })
    entries.insertOrUpdate(data)
    await list.reload()
  })

  return {
    list,
    rows,
    absent: computed(() => rows.value.filter(isPlacedAbsent)),
    present: computed(() => rows.value.filter((row) => !isPlacedAbsent(row))),
    isConfirmed,
    marks,
    unsaved,
    settle,
    apply,
    isUnchanged,
    markAbsent,
    confirm,
    isConfirming,
  }
}
