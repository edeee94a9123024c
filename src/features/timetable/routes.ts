/*
 * Declares the pages for timetables, course selection and lesson feedback as one route table. The
 * constants at the top are blocks of meta that the routes spread into their own, so a change there
 * reaches every route built on them. Vue Router merges meta from parent to child key by key, so a
 * child's middleware list takes the place of its parent's instead of adding to it. The pages are
 * imported lazily, when their route is visited.
 */
import type { RouteRecordRaw } from 'vue-router'
import { timeGridQueryGuard } from '@/kit/time-grid/timeGridQueryGuard'
import { authGuard } from '@/store/session/guards'
import { feedbackLessonGuard, timetableEntityGuard, timetableLessonGuard } from './guards'

/**
 * One array shared by selection and feedback: extend it by copying, since a push would change
 * both.
 */
const middleware = [authGuard]
const headers = { headerText: 'global.headers.timetable', noSchoolHeader: 'global.headers.weekly_schedule' } as const
/**
 * Holds no middleware, so whatever spreads it has to name its guards itself.
 */
const frame = { group: 'timetable', layout: 'kivo', isWide: true, ...headers } as const
/**
 * For the addresses that need not name an owner. It goes without timeGridQueryGuard.
 */
const entrance = { middleware: [authGuard, timetableEntityGuard], ...frame }
/**
 * Also spread into the pages below the timetable, so they name the same three guards when their
 * address is opened directly.
 */
const timetable = { ...frame, middleware: [authGuard, timeGridQueryGuard, timetableEntityGuard] }
/**
 * Builds a new array with one guard more at its end. The list in timetable keeps its three.
 */
const lesson = { ...timetable, middleware: [...timetable.middleware, timetableLessonGuard] }
const selection = { middleware, group: 'timetable' }
const feedback = { middleware, group: 'feedback' }
/**
 * The list after the spread replaces that of feedback, which is why authGuard is named again.
 */
const aboutLesson = { ...feedback, middleware: [authGuard, feedbackLessonGuard] }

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
    // Vue Router keeps a matched parent while only the child changes, so a lesson can open and
    // close without this page being built anew.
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
        path: 'lesson/:lessonId/entry/:entryId(\\d+)/absences',
        name: 'classbook-absences',
        // lessonId takes any text without a slash, entryId digits only:
        // lesson/a1/entry/12/absences matches, lesson/a1/entry/x/absences does not. The meta comes
        // from timetable, so timetableLessonGuard is not in the list here.
        component: () => import('@/features/absences/shared/AbsenceOverview.vue'),
        meta: { ...timetable, mobileView: true },
      },
      {
        path: 'lesson/:lessonId/entry/:entryId(\\d+)/absences/user/:userId(\\d+)',
        name: 'classbook-user-absences-overview',
        component: () => import('@/features/absences/shared/AbsenceUser.vue'),
        meta: { ...timetable, mobileView: true },
      },
      {
        path: 'lesson/:lessonId/entry/:entryId(\\d+)/notices/user/:userId(\\d+)',
        name: 'classbook-user-notices-overview',
        component: () => import('@/features/classbook/shared/NoticeUser.vue'),
        meta: { ...timetable, mobileView: true },
      },
    ],
  },
  {
    path: '/no-timetable/:id(\\d+)?',
    name: 'timetableMissing',
    // The id may be left out: /no-timetable and /no-timetable/7 both lead here.
    component: () => import('./pages/TimetableEmptyPage.vue'),
    meta: { ...entrance, enableSwReload: true },
  },
  {
    path: '/course-selection',
    // This parent has no name and no meta, so nothing is inherited and each child has to spread
    // selection itself.
    component: () => import('./pages/CourseSelectionWrapper.vue'),
    children: [
      {
        path: 'start',
        name: 'CourseSelectionStart',
        component: () => import('./course-selection/CourseSelectionStart.vue'),
        meta: { ...selection, transitionPoint: 1 },
      },
      {
        path: 'step/:i(\\d+)',
        name: 'CourseSelectionOverlapping',
        // Every step has the same transitionPoint: step/1 and step/5 differ in the parameter i
        // alone.
        component: () => import('./course-selection/CourseSelectionOverlapping.vue'),
        meta: { ...selection, transitionPoint: 2 },
      },
      {
        path: 'single-lessons',
        name: 'CourseSelectionSingleLessons',
        // The points need not be consecutive, but they rise in the order of the list: 1, 2, 100,
        // 102, 103.
        component: () => import('./course-selection/CourseSelectionSingleLessons.vue'),
        meta: { ...selection, transitionPoint: 100 },
      },
      {
        path: 'last-check',
        name: 'CourseSelectionLastCheck',
        component: () => import('./course-selection/CourseSelectionLastCheck.vue'),
        meta: { ...selection, transitionPoint: 102 },
      },
      {
        path: 'finished',
        name: 'CourseSelectionFinished',
        component: () => import('./course-selection/CourseSelectionFinished.vue'),
        meta: { ...selection, transitionPoint: 103 },
      },
    ],
  },
  {
    path: '/feedback/dialog/:userId(\\d+)',
    name: 'feedback-wrapper',
    // userId stands in the parent's path, so the children have it among their parameters too, as
    // in /feedback/dialog/8/solution.
    component: () => import('./pages/FeedbackDialogWrapper.vue'),
    meta: { ...aboutLesson, progress: 1 },
    children: [
      {
        path: 'start/:unit?',
        name: 'feedback-dialog-start',
        component: () => import('./feedback/FeedbackDialogStart.vue'),
        meta: { ...aboutLesson, progress: 1, transitionPoint: 1 },
      },
      {
        path: 'solution',
        name: 'feedback-dialog-solution',
        // group comes after the spread and so overrides the 'feedback' that aboutLesson brings.
        // The other pages of the dialog keep theirs.
        component: () => import('./feedback/FeedbackDialogSolution.vue'),
        meta: { ...aboutLesson, group: 'timetable', progress: 2, transitionPoint: 2 },
      },
      {
        path: 'send-feedback',
        name: 'feedback-dialog-send-feedback',
        component: () => import('./feedback/FeedbackDialogSendFeedback.vue'),
        meta: { ...aboutLesson, progress: 3, transitionPoint: 3 },
      },
      {
        path: 'selected',
        name: 'feedback-dialog-selected',
        // Spreading feedback sets middleware to authGuard alone, which also drops the parent's
        // feedbackLessonGuard from the merged meta.
        component: () => import('./feedback/FeedbackDialogSelected.vue'),
        meta: { ...feedback, progress: 2, transitionPoint: 2 },
      },
      {
        path: 'response',
        name: 'feedback-dialog-response',
        component: () => import('./feedback/FeedbackDialogResponse.vue'),
        meta: { ...feedback, progress: 4, transitionPoint: 4 },
      },
      {
        path: 'predicted-solution',
        name: 'feedback-dialog-predicted-solution',
        // Shares progress 2 and point 2 with solution, selected and wrong-timetable.
        component: () => import('./feedback/FeedbackDialogPredictedSolution.vue'),
        meta: { ...aboutLesson, progress: 2, transitionPoint: 2 },
      },
      {
        path: 'wrong-timetable',
        name: 'feedback-dialog-wrong-timetable',
        component: () => import('./feedback/FeedbackDialogWrongTimetable.vue'),
        meta: { ...aboutLesson, progress: 2, transitionPoint: 2 },
      },
      {
        path: 'confirm',
        name: 'feedback-dialog-confirm',
        component: () => import('./feedback/FeedbackDialogConfirm.vue'),
        meta: { ...feedback, progress: 4, transitionPoint: 4 },
      },
      {
        path: 'courses',
        name: 'feedback-dialog-courses',
        component: () => import('./feedback/FeedbackDialogCourses.vue'),
        meta: { ...feedback, progress: 3, transitionPoint: 3 },
      },
    ],
  },
]
