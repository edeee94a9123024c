import type { RouteLocationNormalizedLoaded } from 'vue-router'
import { textsOf } from '@/core/text/texts'
import { isTabOf } from '../../shared/adminTab'
import { classbookItems } from './classbookItems'
import type { NavContext, NavEntry, NavItem, NavRow } from './navItem'
import { schoolItems } from './schoolItems'
import { staffItems } from './staffItems'
import { timetableItems } from './timetableItems'

const { t } = textsOf('management')

const start = (): NavItem => ({
  label: t('start.menu_title'),
  icon: 'icon-graph-o',
  routerParams: { name: 'school-stats' },
  group: 'statistics',
  hideTopNavigation: true,
})

const links = (): NavRow[] => [
  [true, { sectionTitle: t('sidebar.sectionOthers') }],
  [true, { label: t('server_status.menu_title'), icon: 'icon-settings-o', externalLink: t('server_status.link') }],
  [true, { label: t('faq.menu_title'), icon: 'icon-help-o', externalLink: t('faq.link') }],
]

const navRows = (context: NavContext): NavRow[] => [
  [true, start()],
  ...timetableItems(context),
  ...classbookItems(context),
  ...schoolItems(context),
  ...links(),
  ...staffItems(context),
]

/** The side bar of the administration, as this user sees it for this school. */
export const navItems = (context: NavContext): NavItem[] =>
  navRows(context).flatMap(([isShown, item]) => (isShown ? [item] : []))

type Place = Pick<RouteLocationNormalizedLoaded, 'name' | 'meta'> &
  Partial<Pick<RouteLocationNormalizedLoaded, 'params'>>

/** One page may belong to two entries, which open it for different ends. */
function opens({ routerParams: { name, params } }: NavEntry, place: Place): boolean {
  const type = params?.['type']
  return name === place.name && (!type || type === place.params?.['type'])
}

const hasTabFor = ({ header }: NavEntry, place: Place) =>
  header?.tabs?.actions.some((tab) => isTabOf(tab, place)) ?? false

/** The one of the side bar's entries that names an open page. Who gets there by its address may have a side bar without it. */
export const entryFor = (items: readonly NavItem[], context: NavContext, place: Place): NavEntry | undefined =>
  entryOf(items, place) ??
  entryOf(
    navRows(context).map(([, item]) => item),
    place,
  )

/** The entry that a page belongs to: its own, else that of its group, else the one with a tab for it. */
function entryOf(items: readonly NavItem[], place: Place): NavEntry | undefined {
  const entries = items.filter((item) => 'routerParams' in item)
  return (
    entries.find((entry) => opens(entry, place)) ??
    entries.find(({ group }) => group && group === place.meta.group) ??
    entries.find((entry) => hasTabFor(entry, place))
  )
}
