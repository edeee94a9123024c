/*
 * Builds the side bar's rows for the class book, each a pair of a right and an item. Rows the user
 * may not see stay in the list, marked as hidden: `navItems` drops them, while `entryFor` can
 * still find their headers.
 */
import { textsOf } from '@/core/text/texts'
import { rightsIn, type NavContext, type NavRow } from './navItem'

const { t } = textsOf('management')

export function classbookItems(context: NavContext): NavRow[] {
  // There is no class book until the school has come. The row for exports is built even then,
  // hence its empty `classbook` parameter.
  const { classbook, ofClassbook } = rightsIn(context)
  // One of the three rights is enough for the title, since each opens an entry below it.
  const isManaged = ['manage-classbook', 'manage-exports', 'manage-absence-types'].some(ofClassbook)
  return [
    [isManaged, { sectionTitle: t('sidebar.section4') }],
    [
      ofClassbook('manage-absence-types'),
      {
        label: t('abscence_categories.menu_title'),
        icon: 'icon-clock-dots-o',
        routerParams: { name: 'management-absence-categories-details' },
        group: 'absence-categories',
        header: { title: t('abscence_categories.page_title'), description: t('abscence_categories.page_description') },
      },
    ],
    [
      ofClassbook('manage-classbook'),
      {
        label: t('policies.menu_title'),
        icon: 'icon-roles-o',
        routerParams: { name: 'management-policies-details' },
        group: 'policies',
        hideTopNavigation: true,
      },
    ],
    [
      ofClassbook('manage-exports'),
      {
        label: t('exports.menu_title'),
        icon: 'icon-download-o',
        hasNoFilledIcon: true,
        routerParams: { name: 'management-exports', params: { classbook: classbook?.id ?? '' } },
        group: 'exports',
        header: { title: t('exports.page_title'), description: t('exports.page_description'), betaBadge: true },
      },
    ],
  ]
}
