/*
 * Builds the list of areas as links, each with its name, icon and address. Every candidate stands
 * in one table with its condition and its target; those whose condition fails drop out, and the
 * rest keep the order of the table. Rights are asked of the user, the school or the active class
 * book, depending on the area.
 */
import type { RouteLocationRaw } from 'vue-router'
import { addressOf } from '@/core/routing/navigation'
import { can } from '@/core/utils/can'
import { isMobile } from '@/core/utils/device'
import { calendarRoute } from '@/features/calendar/shared/calendarRoute'
import { isAuthMethod } from '@/models/people/me'
import { getCurrentActiveClassbook, type School } from '@/models/people/schools'
import type { User } from '@/models/people/users'

const icons = {
  admin_panel: 'icon-settings',
  kivo_planner: 'icon-timetable',
  calendar: 'icon-calendar',
  sick_notes: 'icon-user-remove',
  cloud: 'icon-cloud',
  authenticator: 'icon-key',
  classbook: 'icon-book',
  fujitsu: 'icon-link',
  kivoplus: 'icon-star',
}
/**
 * Taken from the icons, so that an area without an icon does not compile.
 */
type Name = keyof typeof icons

/** What the user may open that has no tab of its own. On phones a hint comes before the administration. */
export function areasOf(me: User, school: School, skipsHint: boolean, portal: string) {
  const { uuid: schoolUuid, slink } = school
  const classbook = getCurrentActiveClassbook(school)
  const administers = can('manage-users', me)
  // The planner uses this target too, and so gets the same hint on phones.
  const administration =
    skipsHint || !isMobile() ? { name: 'school-stats', params: { schoolUuid } } : { name: 'administration' }
  const params = { classbook: classbook?.id }
  const query = me.grade_id || me.shortcut ? { entity: 'users' } : {}

  // Conditions may be of any type, as only their truth counts. The first two exclude each other:
  // whoever manages users gets the administration and no separate planner.
  const all: [Name, isShown: unknown, to: RouteLocationRaw][] = [
    ['admin_panel', administers, administration],
    ['kivo_planner', !administers && can('view-timetable-planner', me), administration],
    ['calendar', can('view-calendars', me), calendarRoute(me.id)],
    ['sick_notes', can('view-sick-notes', classbook), { name: 'sick-notes-overview', params }],
    ['cloud', school.properties?.channels, { name: 'cloud-group-view' }],
    ['authenticator', can('totp-2fa', school), { name: 'authenticator-start', params: { slink } }],
    ['classbook', classbook && can('view-classbook-overview', me), { name: 'classbook-overview', params, query }],
    ['fujitsu', isAuthMethod('fujitsu'), portal],
    ['kivoplus', can('manage-store-links', me), { name: 'kivo-plus' }],
  ]
  // The portal is passed on as it came, while the other targets are routes that addressOf turns
  // into addresses.
  return all
    .filter(([, isShown]) => isShown)
    .map(([name, , to]) => ({ name, icon: icons[name], link: name === 'fujitsu' ? portal : addressOf(to) }))
}
