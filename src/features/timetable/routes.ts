import type { RouteRecordRaw } from 'vue-router'
import { unbuilt } from '@/core/routing/unbuilt'
import { timeGridQueryGuard } from '@/kit/time-grid/timeGridQueryGuard'
import { authGuard } from '@/store/session/guards'
import { feedbackLessonGuard, timetableEntityGuard, timetableLessonGuard } from './guards'

const middleware = [authGuard]
const headers = { headerText: 'global.headers.timetable', noSchoolHeader: 'global.headers.weekly_schedule' } as const
const frame = { group: 'timetable', layout: 'kivo', ...headers } as const
const entrance = { middleware: [authGuard, timetableEntityGuard], ...frame }
const timetable = { ...frame, middleware: [authGuard, timeGridQueryGuard, timetableEntityGuard] }
const lesson = { ...timetable, middleware: [...timetable.middleware, timetableLessonGuard] }
const feedback = { middleware, group: 'feedback' }
const aboutLesson = [authGuard, feedbackLessonGuard]
const withoutLesson = ['selected', 'response', 'confirm', 'courses'].map((step) => `feedback-dialog-${step}`)

export const timetableRoutes: RouteRecordRaw[] = [
  {
    path: '/timetable',
    name: 'timetable-middle',
    component: () => import('./pages/TimetableLoading.vue'),
    meta: { ...entrance, enableSwReload: true },
  },
  {
    path: '/timetable/:entity/:id',
    name: 'timetable',
    component: () => import('./pages/TimetablePage.vue'),
    meta: timetable,
    children: [
      {
        path: 'lesson/:lessonId',
        name: 'course-details',
        component: () => import('./pages/TimetableCourseDetails.vue'),
        meta: lesson,
      },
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
    component: () => import('./pages/TimetableEmptyPage.vue'),
    meta: { ...entrance, enableSwReload: true },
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
    meta: { ...feedback, middleware: aboutLesson, progress: 1 },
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
      meta: {
        ...feedback,
        ...(!withoutLesson.includes(name) && { middleware: aboutLesson }),
        progress,
        transitionPoint,
      },
    })),
  },
]
