import { computed, ref, type Ref } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import { isAsShown } from '@/core/http/saveChange'
import { useTask } from '@/core/http/useTask'
import { appConstants } from '@/core/settings/appConstants'
import { can } from '@/core/utils/can'
import { d, dayjs } from '@/core/utils/dates'
import { useRefresh } from '@/core/utils/useRefresh'
import { absences } from '@/models/classbook/absences'
import { analytics } from '@/native/analytics/analytics'
import type { AbsenceReply } from '@/api/replies/classbook'
import { useAbsenceList } from '../list/useAbsenceList'

const { filter, order, types } = appConstants.classbook.absences
const { MISSING_OPEN, MISSING_CONTACTED, UNREAD, CURRENT, PAST } = types.groupBy

export type SickNotes = ReturnType<typeof useSickNotes>

/** The sick notes of a class book, those that matter now or all. The platform says which group each is in. */
export function useSickNotes(classbook: () => string, tab: Ref<string>) {
  const isCurrent = () => tab.value === filter.CURRENT
  const {
    list,
    rows,
    refresh: loadAnew,
  } = useAbsenceList({
    pageSize: 9,
    of: () => `${classbook()}/${tab.value}`,
    fetch: (page, search) =>
      ClassbookApi.getAbsencesSickWithDelPaginatedSearch(
        classbook(),
        page,
        search,
        isCurrent() ? 'current' : 'all',
        isCurrent() ? order.PRIORITY : order.DEFAULT,
      ),
  })
  const inGroup = (group: string) => computed(() => rows.value.filter(({ meta }) => meta.group_key === group))
  const open = inGroup(MISSING_OPEN)
  const unread = inGroup(UNREAD)
  const notifiable = computed(() => open.value.filter((note) => can('notify-parents', note)))

  const { run: markAllRead, isRunning: isMarking } = useTask(async () => {
    const uuids = unread.value.map(({ uuid }) => uuid)
    await ClassbookApi.putAbsences(classbook(), { unread_ids: uuids })
    analytics.addEvent('classbook-sick-notes-mark-all-read')
    const read_at = d.timestamp()
    for (const uuid of uuids) {
      const meta = { ...absences.find(uuid)?.meta, group_key: CURRENT }
      absences.update(uuid, { read_at, meta })
    }
    const beginOf = (uuid: string) => dayjs(absences.find(uuid)?.begins_at).valueOf()
    list.rows.value = [...list.rows.value].sort((one, other) => beginOf(one.uuid) - beginOf(other.uuid))
    // on the server they have moved behind others, which now stand on pages that were loaded before
    list.page.value = 0
  })

  /** The list may move its row, and the form with it. */
  const isEditing = ref(false)
  // sick notes come all morning
  useRefresh(loadAnew, () => list.state.value === 'ready' && !isEditing.value)

  const unexplained = () => notifiable.value.map(({ uuid }) => uuid)
  const { run: notifyAll, isRunning: isNotifying } = useTask(async () => {
    const uuids = unexplained()
    // nobody is asked for what he has explained by now
    if (!(await isAsShown(uuids, () => loadAnew().then(unexplained)))) return
    // also when the answer was lost, the list knows whose parents have heard
    await ClassbookApi.postAbsenceNotification(classbook(), { absences_uuids: uuids }).finally(list.reload)
    analytics.addEvent('classbook-sick-notes-send-all-push-notification')
  })

  /** the one for whose sake the list loads anew */
  const refreshing = ref<string>()
  async function refresh({ uuid }: AbsenceReply) {
    refreshing.value = uuid
    await loadAnew()
    refreshing.value = undefined
  }

  return {
    list,
    rows,
    open,
    contacted: inGroup(MISSING_CONTACTED),
    unread,
    current: inGroup(CURRENT),
    past: inGroup(PAST),
    notifiable,
    markAllRead,
    isMarking,
    notifyAll,
    isNotifying,
    refreshing,
    refresh,
    /** A form of one of them is open, or closed again. */
    edit: (isOpen: boolean) => void (isEditing.value = isOpen),
  }
}
