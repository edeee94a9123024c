/*
 * Lists the pages for timetables, their upload, base data and periods, with components that load
 * when somebody first goes there. The paths have no leading slash, so below another route they
 * continue its path. Entries at the top level name their guards in meta.middleware. The router
 * merges a parent's meta into that of its children, where a child's own field wins.
 */
import type { RouteRecordRaw } from 'vue-router'
import { timeGridQueryGuard } from '@/kit/time-grid/timeGridQueryGuard'
import { management, partOfManagement } from '../managementGuard'

export const timetableRoutes: RouteRecordRaw[] = [
  {
    path: 'timetable/:entity/:id',
    name: 'management-timetable',
    component: () => import('./pages/TimetablePagePlanner.vue'),
    meta: { middleware: [...management, timeGridQueryGuard], group: 'timetable', switchManagementData: true },
  },
  {
    path: 'web-interface',
    name: 'web-interface-wrapper',
    // The bare address leads to the automatic upload, while the wrapper is drawn around whichever
    // child matches. The three children name no middleware and inherit this one, so taking it away
    // here takes it from them too; their own group replaces the wrapper's.
    component: () => import('./upload/TimetableUploaderWrapper.vue'),
    redirect: { name: 'school-timetable-web-interface-auto' },
    meta: { middleware: management, group: 'web-interface-wrapper', switchManagementData: true },
    children: [
      {
        path: 'upload',
        name: 'school-timetable-web-interface',
        component: () => import('./upload/TimetableUploaderInterface.vue'),
        meta: { group: 'web-interface' },
      },
      {
        path: 'automatic-upload',
        name: 'school-timetable-web-interface-auto',
        component: () => import('./upload/TimetableUploaderAutomatic.vue'),
        meta: { group: 'web-interface' },
      },
      {
        path: 'status',
        name: 'school-timetable-web-interface-status',
        component: () => import('./upload/status/TimetableUploaderStatus.vue'),
        meta: { group: 'school-timetable-web-interface-status' },
      },
    ],
  },
  {
    path: 'advanced-timetable',
    name: 'advanced-timetable-planner',
    component: () => import('./pages/AdvancedTimeTablePlanner.vue'),
    meta: { middleware: management, group: 'advanced-timetable' },
  },
  {
    path: 'basedata/:entity',
    name: 'tt-management-basedata',
    component: () => import('./pages/Basedata.vue'),
    meta: { middleware: management, group: 'basedata', switchManagementData: true, preventScrollTop: true },
  },
  {
    path: 'periods/schoolyears/:schoolyear?',
    name: 'tt-management-timetable-periods',
    component: () => import('./pages/Periods.vue'),
    meta: { middleware: partOfManagement, group: 'periods', preventScrollTop: true },
  },
]
