/*
 * Builds the side bar's rows for the timetable. The provider decides which right opens the upload,
 * the planner with its base data, and the advanced planner; the user's rights are then checked
 * against these names. Periods stand apart: they depend on the rights in the school's timetable,
 * whatever the provider. Every row is returned, shown or not, so that a page opened by its address
 * still finds its heading.
 */
import { textsOf } from '@/core/text/texts'
import { baseDataTabs } from './baseDataTabs'
import { rightsIn, type NavContext, type NavRow } from './navItem'

const { t } = textsOf('management')

/** A school that plans here has the planner, any other one brings its timetable from elsewhere. Staff see both. */
function rightsFor(provider: NavContext['provider']) {
  const administrators = 'view-timetable-planner'
  const staff = 'manage-kivo'
  const plansHere = provider === 'kivo-planner'
  // For 'kivo-planner' administrators get the planner and staff the upload. For 'indiware-6' it is
  // the other way round, and the advanced planner stays with staff. 'generic-api' is like
  // 'indiware-6', except that administrators get the advanced planner as well. A provider that is
  // missing counts as planning elsewhere.
  return {
    sync: plansHere ? staff : administrators,
    planner: plansHere ? administrators : staff,
    advancedPlanner: provider === 'generic-api' ? administrators : staff,
  }
}

export function timetableItems(context: NavContext): NavRow[] {
  const { mine, ofTimetable } = rightsIn(context)
  // These are names of rights, not answers; `mine` checks them for each row.
  const { sync, planner, advancedPlanner } = rightsFor(context.provider)
  // Parameters need a value even in rows that stay hidden, so the year falls back to an empty
  // string while the school has not come. The planner and the base data share one right and show
  // or hide together.
  return [
    [mine('view-timetable-planner'), { sectionTitle: t('sidebar.section1') }],
    [
      mine(sync),
      {
        label: t('web_interface_upload.menu_title'),
        icon: 'icon-refresh-o',
        routerParams: { name: 'school-timetable-web-interface-auto' },
        group: 'web-interface',
        header: {
          title: t('web_interface_upload.title'),
          description: t('web_interface_upload.description'),
          tabs: {
            actions: [
              { label: t('web_interface_upload.subMenu1'), route: { name: 'school-timetable-web-interface-status' } },
              {
                label: t('web_interface_upload.subMenu2'),
                route: { name: 'school-timetable-web-interface-auto' },
                group: 'web-interface',
              },
            ],
          },
        },
      },
    ],
    [
      mine(planner),
      {
        label: t('timetable.menu_title'),
        icon: 'icon-timetable-o',
        routerParams: { name: 'management-timetable', params: { entity: 'grades', id: context.firstGradeId } },
        group: 'timetable',
        header: { fluid: true },
      },
    ],
    [
      mine(planner),
      {
        label: t('base_data.menu_title'),
        icon: 'icon-file-o',
        routerParams: { name: 'tt-management-basedata', params: { entity: 'teacher' } },
        group: 'basedata',
        header: {
          title: t('base_data.title'),
          description: t('base_data.description'),
          fluid: true,
          tabs: { actions: baseDataTabs(), router: 'entity' },
        },
      },
    ],
    [
      ofTimetable('manage-periods'),
      {
        label: t('periods.wrapper_mixin_title'),
        icon: 'icon-periods-o',
        routerParams: {
          name: 'tt-management-timetable-periods',
          params: { schoolyear: context.school?.timetable?.active_schoolyear_id ?? '' },
        },
        header: { title: t('periods.wrapper_mixin_title'), description: t('periods.wrapper_mixin_header') },
      },
    ],
    [
      mine(advancedPlanner),
      {
        label: t('advanced_scheduling.wrapper_mixin_title'),
        icon: 'icon-calendar-o',
        routerParams: { name: 'advanced-timetable-planner' },
        group: 'advanced-timetable',
        hideTopNavigation: true,
        hideLoggedInUserNavBar: true,
      },
    ],
  ]
}
