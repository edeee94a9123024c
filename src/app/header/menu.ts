/*
 * Builds the entries of the header's menu from the rights of the user, the menu type of the school
 * and the icons that the route may bring along. Each entry stands in a fixed place of one list,
 * and a condition that fails leaves false there, which is filtered out at the end.
 */
import type { RouteLocationNamedRaw, RouteMeta } from 'vue-router'
import type { Key } from '@/core/text/keys'
import { can } from '@/core/utils/can'
import type { School } from '@/models/people/schools'
import type { User } from '@/models/people/users'

interface Entry {
  label: Key
  tooltip: Key
  icon: string
  to: RouteLocationNamedRaw
}

/** What the header's menu leads to, for this user on this screen. */
export function menuEntries(me: User | undefined, school: School | undefined, meta: RouteMeta): Entry[] {
  // Undefined while no school is known. It then equals neither special type, so the groups are
  // offered.
  const kind = school?.properties?.menu_type
  // Shared by the groups and the school statistics. Both can appear at once only if there is no
  // user who manages and a small school together, so a change here shows in either entry.
  const groups = { tooltip: 'global.header.groups.title', icon: meta.iconChannels ?? 'icon-group-o' } as const
  const managesUsers = can('manage-users', me)
  // The order here is the order of the menu. A visitor without a user gets the groups whatever the
  // menu type says.
  const entries: (Entry | false)[] = [
    !school?.meta.footer_menu?.includes('settings') && {
      label: 'global.header.settings.span',
      tooltip: 'settings.index.icons.management_icon.description',
      icon: meta.iconSettings ?? 'icon-settings-o',
      to: { name: 'settings-overview-01' },
    },
    (!me || (kind !== 'zovarur-lite' && kind !== 'classbook-only')) && {
      label: 'global.header.groups.span',
      ...groups,
      to: { name: 'lite-channels' },
    },
    managesUsers &&
      kind === 'zovarur-lite' && {
        label: 'global.header.admin.span',
        ...groups,
        to: { name: 'school-stats', params: { schoolUuid: school?.uuid } },
      },
    managesUsers && {
      label: 'global.header.manageUsers.span',
      tooltip: 'global.header.manageUsers.title',
      icon: meta.iconUsers ?? 'icon-user-settings-o',
      to: { name: 'users' },
    },
    {
      label: 'global.header.multiUser.span',
      tooltip: 'global.header.multiUser.title',
      icon: 'icon-user-parent-o',
      to: { name: 'settings-multi-users' },
    },
  ]
  // Compares with false explicitly, which lets the type narrow from Entry or false to Entry.
  return entries.filter((entry) => entry !== false)
}
