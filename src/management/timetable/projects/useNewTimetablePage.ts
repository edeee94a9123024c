import { stillHere } from '@/core/routing/navigation'
import { useFirstPlan } from './useFirstPlan'

/** Leads to the plan of the first class once another project is open, unless the user has gone elsewhere meanwhile. */
export function useNewTimetablePage() {
  const openFirstPlan = useFirstPlan()
  return async function opening(open: () => Promise<unknown>): Promise<void> {
    const isHere = stillHere()
    await open()
    if (isHere()) await openFirstPlan()
  }
}
