/*
 * Builds the side bar's rows for the school, its users, channels, accounts and the change of year.
 * Each row pairs a right with an item, and hidden rows are returned too, because `entryFor` looks
 * through them when the visible entries do not name an open page. The tabs in the headers
 * therefore do two things: they are shown above the pages, and they link pages to an entry that
 * has neither their route nor their group. Labels are looked up on each call.
 */
import { textsOf } from '@/core/text/texts'
import type { AdminTab } from '../../shared/adminTab'
import { rightsIn, type NavContext, type NavRow } from './navItem'

const { t } = textsOf('management')

/**
 * The entry itself needs 'manage-kivo', but a page opened by its address gets this header even if
 * the entry is hidden. The tabs therefore name the right themselves.
 */
const schoolTabs = (): AdminTab[] => [
  { label: t('edit_school.subMenu1'), route: { name: 'edit-school' } },
  { label: t('edit_school_properties.menu_title'), route: { name: 'edit-settings' }, can: 'manage-kivo' },
  { label: t('authentication_driver.menu_title'), route: { name: 'authentication-driver' }, can: 'manage-kivo' },
]

/**
 * The entry for users has no `group`, so a page such as 'tt-management-users-deleted' finds its
 * heading through its tab here. Without the tab it would have none.
 */
const userTabs = (): AdminTab[] => [
  { label: t('users.tabs.users'), route: { name: 'tt-management-users' } },
  { label: t('users.tabs.deleted_users'), route: { name: 'tt-management-users-deleted' }, can: 'hard-delete' },
  { label: t('users.tabs.pending_deletion_users'), route: { name: 'tt-management-users-deletion-pending' } },
  {
    label: t('users.tabs.deletion_request_users'),
    route: { name: 'tt-management-users-deletion-request' },
    showIndicator: true,
  },
  { label: t('users.tabs.archived_users'), route: { name: 'tt-management-users-archived' }, can: 'hard-delete' },
]

/**
 * The first tab has the same route as the entry. The `group` of the second also covers pages
 * without a tab of their own: 'generate-users-manual' has the group 'generate-users', which no
 * entry has, and still gets this heading.
 */
const accountTabs = (): AdminTab[] => [
  { label: t('create_users.subMenu1'), route: { name: 'school-single-create-user-history' } },
  {
    label: t('create_users.subMenu2'),
    route: { name: 'generate-users-upload' },
    group: 'generate-users',
    can: 'generate-users',
  },
]

/** The school, its people and what belongs to them. */
export function schoolItems(context: NavContext): NavRow[] {
  // Two sources of rights: `mine` asks the user, `ofTimetable` the timetable of the administered
  // school. The change of year depends on the second, so it does not show before the school has
  // come.
  const { mine, ofTimetable } = rightsIn(context)
  // The rows stand in the order of the side bar. With 'manage-users' alone, the title, additional
  // content, users and the creation of accounts show; the others wait for their own rights.
  return [
    [mine('manage-users'), { sectionTitle: t('sidebar.section2') }],
    [
      mine('manage-kivo'),
      {
        label: t('edit_school.menu_title'),
        icon: 'icon-school-o',
        routerParams: { name: 'edit-school' },
        group: 'school',
        header: {
          title: t('edit_school.title'),
          description: t('edit_school.description'),
          tabs: { actions: schoolTabs() },
        },
      },
    ],
    [
      mine('manage-roles'),
      {
        label: t('dynamic_roles.menu_title'),
        icon: 'icon-user-settings-o',
        routerParams: { name: 'management-roles-details' },
        group: 'manage-roles',
        header: {
          title: t('dynamic_roles.page_title'),
          description: `${t('dynamic_roles.page_description')} ${t('dynamic_roles.description')}`,
          info: 'roles',
          fluid: true,
        },
      },
    ],
    [
      mine('manage-users'),
      {
        label: t('additional_content.menu_title'),
        icon: 'icon-folder-o',
        routerParams: { name: 'school-additional-content' },
        header: { title: t('additional_content.page_title'), description: t('additional_content.page_description') },
      },
    ],
    [
      mine('manage-users'),
      {
        label: t('users.title'),
        icon: 'icon-user-settings-o',
        routerParams: { name: 'tt-management-users' },
        header: {
          title: t('users.title'),
          description: t('users.description'),
          fluid: true,
          tabs: { actions: userTabs() },
        },
      },
    ],
    [
      mine('view-all-channels'),
      {
        label: t('channels.title'),
        icon: 'icon-group-o',
        routerParams: { name: 'tt-management-channels' },
        header: { title: t('channels.title'), description: t('channels.description') },
      },
    ],
    [
      mine('manage-users'),
      {
        label: t('generate_users.menu_title'),
        icon: 'icon-user-teacher-o',
        routerParams: { name: 'school-single-create-user-history' },
        header: {
          title: t('generate_users.title'),
          description: t('generate_users.description'),
          tabs: { actions: accountTabs() },
        },
      },
    ],
    [
      ofTimetable('change-schoolyear'),
      {
        label: t('school_year_change.menu_title'),
        icon: 'icon-school-o',
        routerParams: { name: 'school-year-change-validation' },
        group: 'school-year-change-type',
        header: { title: t('school_year_change.title'), description: t('school_year_change.description'), fluid: true },
      },
    ],
  ]
}
