import type { RouteLocationNamedRaw } from 'vue-router'

/** Somebody's profile, as his administration sees it. */
export const profileOf = ({ id }: { id: number }): RouteLocationNamedRaw => ({
  name: 'settings-user',
  params: { id },
  query: { fromManagement: 'true' },
})
