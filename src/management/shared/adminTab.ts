import type { RouteLocationNamedRaw, RouteLocationNormalizedLoaded } from 'vue-router'

/** A tab below the title of a page. */
export interface AdminTab {
  label: string
  route: RouteLocationNamedRaw & { name: string }
  /** the `group` of the pages that belong to it too */
  group?: string
  /** the right that it takes */
  can?: string
  /** shows how many deletion requests wait */
  showIndicator?: boolean
}

export const isTabOf = ({ route, group }: AdminTab, place: Pick<RouteLocationNormalizedLoaded, 'name' | 'meta'>) =>
  route.name === place.name || Boolean(group && group === place.meta.group)
