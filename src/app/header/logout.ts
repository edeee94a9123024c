import type { Router } from 'vue-router'
import { openWindow } from '@/core/routing/addressWindow'

/** Asks whether to sign out. Over a timetable the question has no room. */
export function openLogout(router: Router) {
  const { name, params, query } = router.currentRoute.value
  return String(name).includes('timetable')
    ? router.push({ name: 'settings-overview-01', params, query: { ...query, logout: 'true' } })
    : openWindow(router, { logout: 'true' })
}
