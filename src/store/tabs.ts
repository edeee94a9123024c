import type { RouteLocationNamedRaw } from 'vue-router'
import { t } from '@/core/text/texts'
import type { School } from '@/models/people/schools'

export interface Tab {
  /** the `group` of the routes that belong to it */
  key: string
  /** where it leads; the create button in the middle, "notch", leads nowhere */
  navigate?: RouteLocationNamedRaw & { name: string }
  /** the filled icon; the outline has the same name with "-o" */
  icon?: string
  title?: string
}

const notch: Tab = { key: 'notch' }

const tabs = (): Record<string, Tab> => ({
  feed: { key: 'feed', navigate: { name: 'feed' }, icon: 'icon-news', title: t('global.footer.news') },
  timetable: {
    key: 'timetable',
    navigate: { name: 'timetable-middle' },
    icon: 'icon-timetable',
    title: t('global.footer.timetable'),
  },
  settings: {
    key: 'account',
    navigate: { name: 'settings-overview-01' },
    icon: 'icon-settings',
    title: t('global.options'),
  },
  channels: {
    key: 'channels',
    navigate: { name: 'channels' },
    icon: 'icon-chat',
    title: t('global.footer.chats'),
  },
  cloud: {
    key: 'cloud',
    navigate: { name: 'cloud-group-view-lite' },
    icon: 'icon-cloud',
    title: t('global.footer.cloud'),
  },
  more: { key: 'more', navigate: { name: 'more' }, icon: 'icon-more', title: t('global.footer.more') },
})

/** The tabs that the school chose, else the usual ones, with the create button in their middle. */
export function tabsFor(school: Pick<School, 'meta' | 'properties'> | undefined, withNotch: boolean) {
  const chosen = school?.meta.footer_menu
  const third = school?.properties?.channels ? 'cloud' : 'channels'
  const all = tabs()
  const shown = (chosen?.length ? chosen : ['feed', 'timetable', third, 'more']).flatMap((key) => all[key] ?? [])
  if (withNotch) shown.splice(shown.length >> 1, 0, notch)
  return shown
}
