/** the platform's own sign-in among the identity providers */
export const KIVO_IDENTITY_PROVIDER = 'KIVO'

/** In place of an id: everything of its kind in a class book. */
export const CLASSBOOK_ALL_IDS = { allGrades: 'allGrades', allUsers: 'allUsers', allCourses: 'allCourses' } as const

/** How the grids of timetable, calendar and planner begin. */
export const TIME_GRID = {
  DEFAULT_SWIPER_OPTIONS: {
    slidesPerView: 1,
    speed: 100,
    autoHeight: true,
    spaceBetween: 15,
    /** in pixels; a shorter drag turns no page */
    threshold: 8,
    keyboard: { enabled: false },
  },
  VIEW_TYPES: { DAY: 'day', WEEK: 'week', MONTH: 'month' },
  MAX_DAYS_TO_SHOW: 7,
  TIMETABLE: {
    DEFAULT_DAYS_TO_SHOW: 5,
    SHORT_BREAK_MAX_DURATION_MINUTES: 7,
    DEFAULT_COLUMN_HEIGHT_SCALE: 1.45,
  },
  CALENDAR: { DEFAULT_DAYS_TO_SHOW: 5, DEFAULT_COLUMN_HEIGHT_SCALE: 1.367 },
} as const
