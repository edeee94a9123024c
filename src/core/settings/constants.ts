import { t } from '@/core/text/texts'

/** the platform's own sign-in among the identity providers */
export const KIVO_IDENTITY_PROVIDER = 'KIVO'

/** In place of an id: everything of its kind in a class book. */
export const CLASSBOOK_ALL_IDS = { allGrades: 'allGrades', allUsers: 'allUsers', allCourses: 'allCourses' } as const

/** What a class book shows for "all grades", "all users" and "all courses". */
export function classbookAllEntities(count: number, label?: string) {
  const displayname = (kind: 'users' | 'courses' | 'grades') =>
    label === undefined ? t(`classbook.entities.every.${kind}`) : `${t('classbook.entities.all')} ${label}`
  // the kinds have words for many only
  const counted = (kind: 'users' | 'courses' | 'grades') =>
    count === 1 ? '' : t('classbook.entities.counted', { count, kind: t(`classbook.entities.${kind}`) })
  return {
    users: {
      id: CLASSBOOK_ALL_IDS.allUsers,
      iconClass: 'icon-group type-student type-student-light-bg sm icon circle',
      meta: { displayname: displayname('users'), subtitle: counted('users') },
    },
    courses: {
      id: CLASSBOOK_ALL_IDS.allCourses,
      meta: {
        shortname: t('classbook.entities.all'),
        displayname: displayname('courses'),
        name: counted('courses'),
      },
    },
    grades: {
      id: CLASSBOOK_ALL_IDS.allGrades,
      meta: { displayname: displayname('grades'), users_count: counted('grades'), color: 'primary' },
    },
  }
}

/** Words that servers send and expect. */
export const appConstants = {
  classbook: {
    absences: {
      types: {
        STANDARD_TYPE_ID: 'missing',
        STANDARD_TYPE_CATEGORY: 'sick',
        keys: {
          UNEXCUSED: 'UNEXCUSED',
          EXCUSED: 'EXCUSED',
          PENDING: 'PENDING',
          MISSING: 'missing',
          NONE: 'none',
        },
        groupBy: {
          MISSING_OPEN: 'MISSING-OPEN',
          MISSING_CONTACTED: 'MISSING-CONTACTED',
          UNREAD: 'UNREAD',
          CURRENT: 'CURRENT',
          PAST: 'PAST',
        },
        /** text and background */
        colors: {
          UNEXCUSED: ['danger', 'danger-light'],
          EXCUSED: ['success', 'success-light'],
          PENDING: ['success', 'success'],
          missing: ['white', 'danger'],
          none: ['gray-300', ''],
        },
      },
      status: {
        deleted: 'DELETED',
        read: 'READ',
        updated: 'UPDATED',
        contacted: 'CONTACTED',
        missing_parents: 'MISSING_PARENTS',
      },
      filter: { CURRENT: 'CURRENT', ALL: 'ALL' },
      order: { DEFAULT: 'default', PRIORITY: 'priority' },
    },
  },
  notificationCentre: {
    sourceTypes: { CALENDAR_EVENT: 'EVENT' },
    staticListItemActions: {
      TYPE_KEY: 'LIST_ITEM_ACTION',
      OPEN_DETAILS: 'OPEN_DETAILS',
      LINK_INTERNAL: 'LINK_INTERNAL',
      LINK_EXTERNAL: 'LINK_EXTERNAL',
    },
  },
  survey: {
    question_type: { SINGLE_CHOICE: 'single', MULTIPLE_CHOICE: 'multiple', FREE_TEXT: 'freetext' },
    resultsVisibility: { NONE: 'none', BEFORE: 'before', AFTER: 'after' },
    maxQuestions: 20,
    /** of a question, an option or an answer */
    maxCharacters: 511,
    maxVisibleFreetextAnswers: 4,
  },
  message: {
    types: { MESSAGE: 'MESSAGE', VOICE: 'VOICE', KNOCK: 'KNOCK', NC_EVENT: 'NC_EVENT', HINT: 'HINT' },
    /** what a chat message is about; surveys of before are told apart */
    targetTypes: {
      SURVEYS_LEGACY: 'surveys',
      SURVEYS: 'surveyForm',
      CONFERENCES: 'conferences',
      EVENTS: 'event',
      NEWS: 'news',
    },
  },
} as const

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
