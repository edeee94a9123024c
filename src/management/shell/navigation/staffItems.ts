/*
 * Builds the side bar's rows that come last, below the general links. All but one hang on
 * 'manage-kivo', which is asked once and shared with the section title; the quotations have a
 * right of their own. Like the other builders it returns hidden rows as well, for the lookup of
 * headings.
 */
import { textsOf } from '@/core/text/texts'
import { rightsIn, type NavContext, type NavRow } from './navItem'

const { t } = textsOf('management')

/** For the people of the platform itself. */
export function staffItems(context: NavContext): NavRow[] {
  const { mine } = rightsIn(context)
  const isStaff = mine('manage-kivo')
  // The change of year uses the route 'remove-duplicated-users' too. The parameter `type:
  // 'same-year'` keeps the comparison of users from claiming its page: with 'schoolyear-change'
  // the route does not match here and the page's group decides.
  return [
    [isStaff, { sectionTitle: t('sidebar.section3') }],
    [
      isStaff,
      {
        label: t('csv_logo.menu_title'),
        icon: 'icon-settings-o',
        routerParams: { name: 'school-single-upload' },
        group: 'school-upload',
        header: { title: t('csv_logo.title'), description: t('csv_logo.description') },
      },
    ],
    [
      isStaff,
      {
        label: t('user_compare.menu_title'),
        icon: 'icon-user-settings-o',
        routerParams: { name: 'remove-duplicated-users', params: { type: 'same-year' } },
        header: { title: t('user_compare.title'), description: t('user_compare.description') },
      },
    ],
    [
      isStaff,
      {
        label: t('push_notifications.menu_title'),
        icon: 'icon-school-o',
        routerParams: { name: 'submit-query' },
        header: { title: t('push_notifications.title'), description: t('push_notifications.description') },
      },
    ],
    [
      mine('manage-kivo-sales'),
      {
        label: t('quotations.menu_title'),
        icon: 'icon-star-o',
        routerParams: { name: 'tt-management-school-quotations' },
        group: 'school-quotations',
        header: { title: t('quotations.title'), description: t('quotations.description') },
      },
    ],
  ]
}
