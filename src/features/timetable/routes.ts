import type { RouteRecordRaw } from 'vue-router'
import { authGuard } from '@/store/session/guards'
import { unbuilt } from '@/core/routing/unbuilt'

const middleware = [authGuard]
const headers = { headerText: 'global.headers.timetable', noSchoolHeader: 'global.headers.weekly_schedule' } as const
const timetable = { middleware, group: 'timetable', layout: 'kivo', ...headers } as const
const feedback = { middleware, group: 'feedback' }

export const timetableRoutes: RouteRecordRaw[] = [
  { path: '/timetable', name: 'timetable-middle', component: unbuilt, meta: { ...timetable, enableSwReload: true } },
  {
    path: '/timetable/:entity/:id',
    name: 'timetable',
    component: unbuilt,
    meta: timetable,
    children: [
      { path: 'lesson/:lessonId', name: 'course-details', component: unbuilt, meta: timetable },
      {
        path: 'lesson/:lessonId/entry/:entryId/absences',
        name: 'classbook-absences',
        component: unbuilt,
        meta: { ...timetable, mobileView: true },
      },
      {
        path: 'lesson/:lessonId/entry/:entryId/absences/user/:userId',
        name: 'classbook-user-absences-overview',
        component: unbuilt,
        meta: { ...timetable, mobileView: true },
      },
      {
        path: 'lesson/:lessonId/entry/:entryId/notices/user/:userId',
        name: 'classbook-user-notices-overview',
        component: unbuilt,
        meta: { ...timetable, mobileView: true },
      },
    ],
  },
  {
    path: '/no-timetable/:id?',
    name: 'timetableMissing',
    component: unbuilt,
    meta: { ...timetable, enableSwReload: true },
  },
  {
    path: '/course-selection',
    children: [
      ['start', 'CourseSelectionStart', 1] as const,
      ['step/:i', 'CourseSelectionOverlapping', 2] as const,
      ['single-lessons', 'CourseSelectionSingleLessons', 100] as const,
      ['last-check', 'CourseSelectionLastCheck', 102] as const,
      ['finished', 'CourseSelectionFinished', 103] as const,
    ].map(([path, name, transitionPoint]) => ({
      path,
      name,
      component: unbuilt,
      meta: { middleware, group: 'timetable', transitionPoint },
    })),
  },
  {
    path: '/feedback/dialog/:userId',
    name: 'feedback-wrapper',
    component: unbuilt,
    meta: { ...feedback, progress: 1 },
    children: [
      ['start/:unit?', 'feedback-dialog-start', 1, 1] as const,
      ['solution', 'feedback-dialog-solution', 2, 2] as const,
      ['send-feedback', 'feedback-dialog-send-feedback', 3, 3] as const,
      ['selected', 'feedback-dialog-selected', 2, 2] as const,
      ['response', 'feedback-dialog-response', 4, 4] as const,
      ['predicted-solution', 'feedback-dialog-predicted-solution', 2, 2] as const,
      ['wrong-timetable', 'feedback-dialog-wrong-timetable', 2, 2] as const,
      ['confirm', 'feedback-dialog-confirm', 4, 4] as const,
      ['courses', 'feedback-dialog-courses', 3, 3] as const,
    ].map(([path, name, progress, transitionPoint]) => ({
      path,
      name,
      component: unbuilt,
      meta: { ...feedback, progress, transitionPoint },
    })),
  },
]
