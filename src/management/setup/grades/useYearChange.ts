import { computed, ref } from 'vue'
import type { Id } from '@/api/replies/timetable'
import { TimetableApi } from '@/api/TimetableApi'
import { ifPossible } from '@/core/http/attempt'
import { useTask } from '@/core/http/useTask'
import { stored } from '@/core/utils/stored'
import { useUsersStore } from '@/store/session/users'
import { upgradeOf, type Moves } from './upgradePlan'

/** A school with a thousand accounts takes its time. */
const timeout = 300_000

/**
 * Moves all accounts of a school into their new classes, and then the school into its new year. Accounts move only once:
 * after a failure it goes on where it stopped, also when the page was left meanwhile.
 */
export function useYearChange(timetable: Id, from: { id: number }, to: { id: number }) {
  /** by the new year, how many accounts are in their classes already */
  const moved = stored<Record<string, number>>('movedAccounts', {})
  const isMoved = computed(() => to.id in moved.value)
  /** how many accounts it was, once all is done */
  const changed = ref<number>()

  const { run: change, isRunning } = useTask(async (moves: Moves) => {
    if (!isMoved.value) {
      const upgrade = { grades: upgradeOf(moves), source_year: from.id, target_year: to.id }
      const { data } = await TimetableApi.postTimetableUpgradeGrades(timetable, upgrade, { timeout })
      moved.value = { ...moved.value, [to.id]: data.amount_upgraded + data.amount_cancled }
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
