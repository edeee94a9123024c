import { computed, ref } from 'vue'
import type { Id } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { ifPossible, orReload } from '@/core/http/attempt'
import { useSendOnce } from '@/core/http/sendOnce'
import { useTask } from '@/core/http/useTask'
import { stored } from '@/core/utils/stored'
import { useUsersStore } from '@/store/session/users'
import { useManagementSchool } from '../../shared/useManagementSchool'
import { upgradeOf, type Moves } from './upgradePlan'

/** A school with a thousand accounts takes its time. */
const timeout = 300_000

/**
 * Moves all accounts of a school into their new classes, and then the school into its new year. Accounts move only once:
 * after a failure it goes on where it stopped, also when the page was left meanwhile.
 */
export function useYearChange(timetable: Id, from: { id: number }, to: { id: number }) {
  /** by the new year, how many accounts are in their classes already; null when that answer was lost */
  const moved = stored<Record<string, number | null>>('movedAccounts', {})
  const isMoved = computed(() => to.id in moved.value)
  /** how many accounts it was, once all is done */
  const changed = ref<number | null>()

  const move = useSendOnce(
    async (moves: Moves): Promise<{ count: number | null }> => {
      const upgrade = { grades: upgradeOf(moves), source_year: from.id, target_year: to.id }
      const { data } = await TimetableApi.postTimetableUpgradeGrades(timetable, upgrade, { timeout })
      return { count: data.amount_upgraded + data.amount_cancled }
    },
    // nobody is left in the old classes
    async () => {
      const { data: grades } = await TimetableApi.getTimetableGrades(timetable, from.id)
      return grades.some(({ meta }) => meta.users_count) ? undefined : { count: null }
    },
  )

  const { fetchSchool } = useManagementSchool()
  const { run: change, isRunning } = useTask(async (moves: Moves) => {
    if (!isMoved.value) {
      // a colleague may have changed the year already
      const { count } = await orReload(() => move(moves), fetchSchool)
      moved.value = { ...moved.value, [to.id]: count }
    }
    await TimetableApi.postTimetableSwitchSchoolyear(timetable, { schoolyear_id: to.id })
    const { [to.id]: count, ...others } = moved.value
    moved.value = others
    changed.value = count
    // what one sees of the new year oneself can wait, even until the next start
    await ifPossible(() => useUsersStore().getSelf())
  })
  return { change, isRunning, isMoved, changed }
}
