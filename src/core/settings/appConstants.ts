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
