import { useRoute, type RouteLocationRaw } from 'vue-router'

/** The steps hand on in the address which lesson the feedback is about, and why there is any. */
export function useFeedback() {
  const route = useRoute()
  const to = (step: string, reason?: string): RouteLocationRaw => ({
    name: `feedback-dialog-${step}`,
    params: { userId: route.params['userId'] },
    query: reason ? { ...route.query, reason } : route.query,
  })
  return { to, userId: Number(route.params['userId']) }
}

/** Leads to the user's own timetable. */
export const ownTimetable = { name: 'timetableMissing' }
