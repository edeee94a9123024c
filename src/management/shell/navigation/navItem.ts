import type { RouteLocationNamedRaw } from 'vue-router'
import type { SchoolReply } from '@/api/replies/people'
import { can, type Permissions } from '@/core/utils/can'
import { getCurrentActiveClassbook } from '@/models/people/schools'
import type { AdminTab } from '../../shared/adminTab'

/** What stands above a page. */
interface Header {
  title?: string
  description?: string
  /** the section of `cardinfo` that explains more, in a window */
  info?: string
  /** The page takes all the width. */
  fluid?: boolean
  betaBadge?: boolean
  tabs?: {
    actions: AdminTab[]
    /** the route parameter that tells them apart where they share a route */
    router?: string
  }
}

/** An entry of the side bar, and what stands above its pages. */
export interface NavEntry {
  label: string
  /** the outline; the filled icon has the same name without "-o" */
  icon: string
  hasNoFilledIcon?: true
  routerParams: RouteLocationNamedRaw & { name: string }
  /** the `group` of the pages that belong to it */
  group?: string
  header?: Header
  /** The page has a heading of its own. */
  hideTopNavigation?: true
  /** The page has the whole window for itself. */
  hideLoggedInUserNavBar?: true
}
export type NavItem = NavEntry | { sectionTitle: string } | { label: string; icon: string; externalLink: string }

export interface NavContext {
  me: { can?: Permissions | null } | undefined
  /** where the timetable of the user's own school comes from */
  provider?: string | null
  /** the administered school, once it has come */
  school: Pick<SchoolReply, 'timetable'> | undefined
  firstGradeId: string | number
}

/** Whether somebody sees an item, and the item. */
export type NavRow = [isShown: boolean, item: NavItem]

/** What the user may do in general, with the school's timetable, and in its present class book. */
export function rightsIn({ me, school }: NavContext) {
  const classbook = school && getCurrentActiveClassbook(school)
  return {
    classbook,
    mine: (right: string) => can(right, me),
    ofTimetable: (right: string) => can(right, school?.timetable),
    ofClassbook: (right: string) => can(right, classbook),
  }
}
