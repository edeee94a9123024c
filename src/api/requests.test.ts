/*
 * Checks what the api methods listed in a table send, and which notices their replies raise. Rows
 * are grouped by api, and a group becomes one test that calls its methods in turn through a server
 * function handed to `connectServer`. That function keeps the outgoing request and answers with an
 * error and a success message at once, so a single call shows address, body, time-out and notices
 * together. The calls must run one after another, because they share the recorded requests and the
 * spy on `notice`. Differences are gathered and reported at the end of a group. A separate test
 * covers a method that counts records in its reply.
 */
import { isDeepStrictEqual } from 'node:util'
import { beforeEach, expect, it, vi } from 'vitest'
import { connectServer } from '@/core/http/http'
import type { Outgoing } from '@/core/http/transport'
import * as notices from '@/core/notices/notices'
import { settings } from '@/core/settings/settings'
import { AuthApi } from './AuthApi'
import { ChannelsApi } from './ChannelsApi'
import { ClassbookApi } from './ClassbookApi'
import { DataSyncApi } from './DataSyncApi'
import { GeneralApi } from './GeneralApi'
import { LeadsApi } from './LeadsApi'
import { ManagementApi } from './ManagementApi'
import { MiscApi } from './MiscApi'
import { MonitorPublicApi } from './MonitorPublicApi'
import { RegistrationApi } from './RegistrationApi'
import { SampleSchoolApi } from './SampleSchoolApi'
import { SchoolApi } from './SchoolApi'
import { SupportApi } from './SupportApi'
import { TimetableApi } from './TimetableApi'
import { UsersApi } from './UsersApi'

/** What a request has that differs from the usual: a time-out, a body that the method makes itself, silence. */
interface Own {
  /**
   * Milliseconds that the request must carry instead of `settings.timeout`. Rows with 77 also pass
   * `{ timeout: 77 }` to the method, which proves that the caller's options arrive at the
   * transport. Where a row passes 77 but expects 30000, as `getAbsencesUsersById` does, the
   * method's own time-out has to win over the caller's. A row may also write a bare number in
   * place of the whole object.
   */
  timeout?: number
  /**
   * The exact JSON text of the body, needed where it isn't the `{}` that was passed in. It is
   * compared as a string, so the order of keys counts. `postAssignChild` is called with `{ id: 12,
   * a: 1 }` and must send `{"user_id":12}`: the id under another name, and nothing of `a`.
   * `putCsvImportSaveChanges` gets no body at all and still has to send `{}`, so its row says so
   * here.
   */
  data?: string
  /**
   * False means that neither the error nor the success message of the reply may be shown. Some
   * methods have to do this by themselves, such as `getPendingParent`, which is called with the id
   * alone; others, such as `postAuthLogin`, get the option from the caller in the same row.
   * Leaving it out expects the messages to appear.
   */
  showMessages?: boolean
  /**
   * True means that the success message stays away while the error is still shown. `postPartner`
   * must bring this about by itself, whereas `putSchoolSettings` is handed the option. If a row
   * also had `showMessages: false`, that would win and no notice would be expected.
   */
  hideSuccessMessages?: boolean
}

/** Method, what it is called with (`{}` is a body), the request that it must send, and its time-out or more of its own. */
type Case = [method: string, given: unknown[], request: string, own?: number | Own]

/** stands for the address of the service that takes timetable files */
const SERVICE = new URL(settings.timetableApiUrl, location.origin).href

/**
 * A new api method gets its row here. Arguments are chosen so that mistakes show: ids differ, so
 * swapped ones change the path, as in `getChannelTranslateMessageById`, where 11 is the message
 * and 13 the chat. The text `a&b c` must arrive as `a%26b%20c`, or its `&` would begin another
 * parameter. Requests are compared letter by letter, so the order of parameters and even a closing
 * `?` or `&` belong to the expectation. The method names are plain strings that the compiler
 * doesn't check against the api.
 */
const cases: [api: { name: string }, methods: Case[]][] = [
  [
    ChannelsApi,
    [
      ['postChannelsStart', [{}], 'POST /channels/start'],
      ['postChannelsStartConversation', [{}], 'POST /channels/start-conversation'],
      ['postChannelsJoinByCode', [{}], 'POST /channels/join-by-code'],
      ['getChannelsPersonal', [], 'GET /channels/personal-channel'],
      ['getChannelsById', [11], 'GET /channels/11'],
      ['putChannelsById', [11, {}], 'PUT /channels/11'],
      ['putChannelsByIdLeavable', [11, {}, { timeout: 77 }], 'PUT /channels/11/leavable', 77],
      ['putChannelsByIdMute', [11, {}, { timeout: 77 }], 'PUT /channels/11/mute', 77],
      ['postChannelsByIdLeave', [11], 'POST /channels/11/leave'],
      ['putChannelsByIdGenerateCode', [11], 'PUT /channels/11/code'],
      ['postChannelsByIdArchive', [11], 'POST /channels/11/archive'],
      ['postChannelsByIdUnarchive', [11], 'POST /channels/11/unarchive'],
      ['getChannelsByIdNews', [11, 2], 'GET /channels/11/news?page=2'],
      ['putChannelsByIdOneWayToggle', [11, {}, { timeout: 77 }], 'PUT /channels/11/oneway', 77],
      ['putChannelsByIdState', [11, {}], 'PUT /channels/11/state'],
      ['postChannelsByIdClearMessages', [11], 'POST /channels/11/clear-messages'],
      ['putChannelsByIdMemberlist', [11, {}], 'PUT /channels/11/memberlist'],
      ['getChannelsByIdMetrics', [11], 'GET /channels/11/metrics'],
      ['getChannelsUsersById', [11], 'GET /channels/11/users'],
      ['optionsChannelsUsersById', [11], 'OPTIONS /channels/11/users'],
      ['postChannelsByIdUsersRemove', [11, {}], 'POST /channels/11/users/remove'],
      ['postChannelsByIdUsersAdd', [11, {}], 'POST /channels/11/users/add'],
      ['postChannelsByIdUsersToggleAdmin', [11, {}], 'POST /channels/11/users/toggle-admin'],
      ['postChannelsByIdConferences', [11, {}], 'POST /channels/11/conferences'],
      ['getChannelsByIdConferencesById', [11, 12], 'GET /channels/11/conferences/12'],
      [
        'postChannelsByIdEndConferencesById',
        [11, 12, { timeout: 77 }],
        'POST /channels/11/conferences/12/end-conference',
        77,
      ],
      ['postChannelsByIdConferencesByIdJoin', [11, 12, {}], 'POST /channels/11/conferences/12/join'],
      ['putChannelsByIdConferencesByIdFeedback', [11, 12, {}], 'PUT /channels/11/conferences/12/feedback'],
      ['deleteChannelsByIdConferencesByIdFeedback', [11, 12], 'DELETE /channels/11/conferences/12/feedback'],
      ['postChannelChatByIdRead', [11, { timeout: 77 }], 'POST /channels/chats/11/read', 77],
      ['postChannelChatByIdUnRead', [11, {}], 'POST /channels/chats/11/unread'],
      ['postChannelsByIdPin', [11, {}], 'POST /channels/chats/11/pin'],
      ['getChannelChatByIdMessages', [11], 'GET /channels/chats/11/messages'],
      ['getChannelChatByIdMessagesPaginated', [11, 2, true], 'GET /channels/chats/11/messages?page=2&is_read=false'],
      [
        'getChannelChatByIdMessageByDate',
        [11, 2, '2024-11-14 15:00:17', { timeout: 77 }],
        'GET /channels/chats/11/messages?page=2&updated_at=2024-11-14%2015%3A00%3A17',
        77,
      ],
      ['getChannelChatByIdMessageById', [11, 12, { timeout: 77 }], 'GET /channels/chats/11/messages/12', 77],
      ['deleteChannelChatByIdMessageById', [11, 12, { timeout: 77 }], 'DELETE /channels/chats/11/messages/12', 77],
      ['postChannelChatByIdMessages', [11, {}, { timeout: 77 }], 'POST /channels/chats/11/messages', 77],
      ['postChannelChatByIdSurvey', [11, {}, { timeout: 77 }], 'POST /channels/chats/11/messages/survey', 77],
      ['postChannelChatByIdKnock', [11, {}], 'POST /channels/chats/11/messages/knock'],
      ['postChannelChatByIdVoice', [11, {}], 'POST /channels/chats/11/messages/voice'],
      [
        'getChannelChatByIdReadersPaginatedSearch',
        [11, 12, 2, 'a&b c'],
        'GET /channels/chats/11/messages/12/readers?page=2&search=a%26b%20c',
      ],
      ['getChannelTranslateMessageById', [11, 'en', 13], 'GET /channels/chats/13/messages/11/translate?lang=en'],
      ['getChannelTranslationSupportedLanguages', [], 'GET /channels/translations/supported-languages'],
      ['getChannelTranslateNewsById', [11, 'en'], 'GET /channels/news/11/translate?lang=en'],
      ['getChannelTranslateSurveyById', [11, 'en'], 'GET /channels/surveys/11/translate?lang=en'],
      ['getChannelCloudById', [11], 'GET /channels/cloud/11'],
      [
        'getChannelCloudByIdFilesByPath',
        [11, '/a b', { timeout: 77 }],
        'GET /channels/cloud/11/files?path=%2Fa%20b',
        77,
      ],
      ['getChannelCloudByIdFileById', [11, 12], 'GET /channels/cloud/11/files/12'],
      ['postChannelCloudByIdUpload', [11, {}, { timeout: 77 }], 'POST /channels/cloud/11/upload', 77],
      ['postChannelCloudByIdCreateDir', [11, {}], 'POST /channels/cloud/11/create-directory'],
      ['postChannelCloudByIdCreate', [11, {}], 'POST /channels/cloud/11/create'],
      ['putChannelCloudByIdRenameFile', [11, {}, { timeout: 77 }], 'PUT /channels/cloud/11/rename', 77],
      ['putChannelCloudByIdMoveFiles', [11, {}], 'PUT /channels/cloud/11/files/move'],
      ['putChannelCloudByIdFileByIChangeCollaboration', [11, 12, {}], 'PUT /channels/cloud/11/files/12/change'],
      ['deleteChannelCloudByIdDeleteFile', [11, { a: 1 }, { timeout: 77 }], 'DELETE /channels/cloud/11/delete?a=1', 77],
      ['postChannelSurvey', [{}], 'POST /channels/surveys'],
      ['getChannelSurveyById', [11], 'GET /channels/surveys/11'],
      ['deleteChannelSurvey', [11], 'DELETE /channels/surveys/11'],
      ['putChannelEndSurveyById', [11], 'PUT /channels/surveys/11/end'],
      ['putChannelVoteSurveyById', [11, {}], 'PUT /channels/surveys/11/vote'],
      ['deleteChannelVoteSurveyById', [11], 'DELETE /channels/surveys/11/vote'],
      ['postChannelNewsUpload', [{}, { timeout: 77 }], 'POST /channels/news/upload', 77],
      ['getChannelNewsById', [11], 'GET /channels/news/11'],
      ['postChannelNews', [{}], 'POST /channels/news'],
      ['putChannelNewsById', [11, {}], 'PUT /channels/news/11'],
      ['deleteChannelNewsById', [11, { a: 1 }], 'DELETE /channels/news/11?a=1'],
      ['putChannelConfirmNewsById', [11], 'PUT /channels/news/11/confirm'],
      ['putChannelPinNewsById', [11, {}], 'PUT /channels/news/11/pin'],
      ['postNewsNotifyById', [11], 'POST /channels/news/11/notify'],
      ['getCalendarEvents', [2, 'up'], 'GET /channels/calendars/events?page=2&scroll=up'],
      [
        'getChannelCalendarEventsByDateRangeGet',
        ['2024-11-01 00:00:00', '2024-11-30', 'organizer'],
        'GET /channels/calendars/events/dateRange?from=2024-11-01%2000%3A00%3A00&to=2024-11-30&fields=organizer',
      ],
      ['getCalendarSingleEvent', [11], 'GET /channels/calendars/events/11'],
      ['postCreateCalendarEvent', [{}], 'POST /channels/calendars/events'],
      ['putUpdateCalendarSingleEvent', [11, {}], 'PUT /channels/calendars/events/11'],
      ['deleteChannelCalendarEvent', [11, { a: 1 }], 'DELETE /channels/calendars/events/11?a=1'],
      ['putNotificationStatusSeen', [11], 'PUT /notifications/11/seen'],
      ['putNotificationStatusUnseen', [11], 'PUT /notifications/11/unseen'],
      ['getChannelAvailForContentMove', [], 'GET /channels/content-move/available'],
      ['getRelatedChannelsForContentMove', [11], 'GET /channels/11/content-move/related-channels'],
      ['getSingleRelatedChannelForContentMove', [11], 'GET /channels/11/content-move/related-channels/single'],
      ['putChannelContentMoveArchive', [11], 'PUT /channels/11/content-move/archive'],
      ['putChannelContentMoveStartEmpty', [11], 'PUT /channels/11/content-move/start'],
      ['postChannelContentMoveSubmit', [{}], 'POST /channels/content-move/move'],
    ],
  ],
  [
    UsersApi,
    [
      ['getSelfUser', [], 'GET /users/self'],
      ['getSelfFamily', [], 'GET /users/self/family'],
      ['postTwoFactorAuth', [11, {}], 'POST /users/11/2fa'],
      ['postPersonalData', [11], 'POST /users/11/personal-data'],
      ['getUsernameSuggestion', [11], 'GET /users/11/username-suggestion'],
      ['putSetup', [11, {}], 'PUT /users/11/setup'],
      ['getFamily', [11], 'GET /users/11/family'],
      ['postDevices', [11, {}, { timeout: 77 }], 'POST /users/11/devices', 77],
      ['putUpdatePassword', [11, {}], 'PUT /users/11/update-password'],
      ['putUpdateName', [11, {}], 'PUT /users/11/update-name'],
      ['putUpdateEmail', [11, {}], 'PUT /users/11/update-email'],
      ['putUpdateUsername', [11, {}], 'PUT /users/11/update-username'],
      ['putChangeStatistic', [11, {}, { timeout: 77 }], 'PUT /users/11/change-statistics', 77],
      ['postUndoExpire', [11], 'POST /users/11/undo-expire'],
      ['putUpdateLocale', [11, {}], 'PUT /users/11/update-locale'],
      ['getSingleUser', [11], 'GET /users/11'],
      ['putSingleUser', [11, {}, { timeout: 77 }], 'PUT /users/11', 77],
      ['postUserDeletionRequest', [11, {}], 'POST /users/11/request-deletion'],
      ['putRejectUserDeletionRequest', [11], 'PUT /users/11/cancel-deletion'],
      ['getUserDeletionRequestStatus', [11], 'GET /users/11/deletion-status'],
      ['putMoveSchool', [11, {}, { timeout: 77 }], 'PUT /users/11/move-school', 77],
      ['forceLogoutFromAllDevices', [11], 'POST /users/11/force-logout-all'],
      [
        'postRemoveParent',
        [11, { id: 12, a: 1 }, { timeout: 77 }],
        'POST /users/11/parents/remove',
        { timeout: 77, data: '{"parent_id":12}' },
      ],
      ['getPendingParent', [11], 'GET /users/11/parents/pending', { showMessages: false }],
      ['getSettings', [11], 'GET /users/11/settings', { showMessages: false }],
      ['putSettings', [11, {}, { timeout: 77 }], 'PUT /users/11/settings', 77],
      ['getNotificationSettings', [11], 'GET /users/11/settings/pause-notifications', { showMessages: false }],
      ['deleteNotificationSettings', [11, { params: { a: 1 } }], 'DELETE /users/11/settings/pause-notifications?a=1'],
      ['putNotificationSettings', [11, {}], 'PUT /users/11/settings/pause-notifications'],
      ['getActivitySummary', [], 'GET /users/self/activity-summary'],
      ['postAssignChild', [11, { id: 12, a: 1 }], 'POST /users/11/childs', { data: '{"user_id":12}' }],
      ['postAssignChildAsObject', [11, {}], 'POST /users/11/childs'],
      ['postRemoveChild', [11, { id: 12, a: 1 }], 'POST /users/11/childs/remove', { data: '{"child_id":12}' }],
      ['putAssignChild', [11, {}], 'PUT /users/11/childs'],
      ['postCheckCodeChild', [11, {}], 'POST /users/11/childs/check-code'],
      ['postRequestCodeChild', [11], 'POST /users/11/childs/request-code'],
      ['putShortcut', [11, {}], 'PUT /users/11/shortcut'],
      ['getAvailableShortcut', [11], 'GET /users/11/shortcut/available'],
      ['sendPushTest', [11], 'POST /users/11/push-test'],
      ['getPushExtra', ['a&b', 'c d'], 'GET /push/push-details?cache_token=a%26b&device_token=c%20d'],
      ['postSelfTimetableSubjectColor', [{}, { timeout: 77 }], 'POST /users/self/timetable/subject-colors', 77],
      [
        'getChannelsPaginatedSearch',
        [11, 2, 'a&b c'],
        'GET /users/11/channels?search=a%26b%20c&page=2&hide_conversations=true',
      ],
      ['getChannelsPaginated', [11, 2], 'GET /users/11/channels?page=2'],
      ['getChannelsMuted', [11], 'GET /users/11/channels/muted'],
      ['getChannelsInactive', [11], 'GET /users/11/channels/chats?only_inactive=1'],
      ['getChannelsNews', [11, { timeout: 77 }], 'GET /users/11/channels/news', 77],
      [
        'getChannelsChatPaginatedSearch',
        [11, 2, 'a&b c'],
        'GET /users/11/channels/chats?page=2&search=a%26b%20c&limit=10',
      ],
      [
        'getChannelsChatPaginatedSearchWithArchive',
        [11, 2, 'a&b c'],
        'GET /users/11/channels/chats?with_archived=true&page=2&search=a%26b%20c&limit=10',
      ],
      [
        'getChannelsUnreadChatPaginatedSearch',
        [11, 2, 'a&b c'],
        'GET /users/11/channels/chats?only_unread=1&page=2&search=a%26b%20c&limit=10',
      ],
      ['getChannelsPostable', [], 'GET /users/self/channels/postable'],
      ['getPersonalNotifications', [], 'GET /users/self/channels/personal-notifications'],
      [
        'getNewsFeedPaginatedUpdatedAt',
        [11, 2, '2024-11-14 15:00:17', { timeout: 77 }],
        'GET /users/11/feed/news?page=2&updated_at=2024-11-14%2015%3A00%3A17',
        77,
      ],
      ['getNewsFeedComments', [11], 'GET /users/11/feed/comments'],
      ['getNewsFeedPaginated', [11, 2], 'GET /users/11/feed/news?page=2'],
      ['getNewsFeedPaginatedScheduled', [11, 2], 'GET /users/11/feed/news?page=2&is_scheduled=true'],
      ['getTimetable', [11], 'GET /users/11/timetable'],
      ['putTtCourses', [11, {}, { timeout: 77 }], 'PUT /users/11/timetable/courses', 77],
      ['postTtCoursesReset', [11], 'POST /users/11/timetable/courses/reset'],
      ['postTtCoursesColor', [11, {}, { timeout: 77 }], 'POST /users/11/timetable/course-colors', 77],
      ['putTtGrade', [11, {}], 'PUT /users/11/timetable/grade'],
      ['getTtAvailableGrades', [11], 'GET /users/11/timetable/grade/available'],
    ],
  ],
  [
    ClassbookApi,
    [
      ['putAbsences', [11, {}], 'PUT /classbooks/11/absences'],
      ['postAbsences', [11, {}], 'POST /classbooks/11/absences'],
      ['getAbsencesUsersById', [11, 12, { timeout: 77 }], 'GET /classbooks/11/absences/users/12', 30000],
      [
        'getAbsencesSickWithDelPaginatedSearch',
        [11, 2, 'a&b c', 'all', 'priority'],
        'GET /classbooks/11/absences/sick?with_deleted=1&page=2&search=a%26b%20c&filter=all&order_by=priority',
        30000,
      ],
      [
        'getAbsencesByEntityNameEntityId',
        [11, 'grades', 13, { timeout: 77 }, '?a=b'],
        'GET /classbooks/11/absences/grades/13?a=b',
        30000,
      ],
      [
        'getAbsenceTypesByEntityNameEntityId',
        [11, 'grades', 13],
        'GET /classbooks/11/absences/grades/13/absences/types',
      ],
      ['getAbsenceCategories', [11], 'GET /classbooks/11/absences/types/groups'],
      ['getAbsenceTypes', [11], 'GET /classbooks/11/absences/types'],
      ['postAbsenceTypes', [11, {}], 'POST /classbooks/11/absences/types'],
      ['putAbsenceTypesById', [11, 12, {}], 'PUT /classbooks/11/absences/types/12'],
      ['deleteAbsenceTypesById', [11, 12], 'DELETE /classbooks/11/absences/types/12'],
      ['postAbsenceNotification', [11, {}], 'POST /classbooks/11/absences/notify-users'],
      ['getAbsencesById', [11, 12], 'GET /classbooks/11/absences/12'],
      ['putAbsencesById', [11, 12, {}], 'PUT /classbooks/11/absences/12'],
      ['deleteAbsencesById', [11, 12], 'DELETE /classbooks/11/absences/12'],
      ['getAbsencesHistoryById', [11, 12], 'GET /classbooks/11/absences/12/history'],
      ['postNotices', [11, {}], 'POST /classbooks/11/notices'],
      ['getNoticesUsersById', [11, 12, { timeout: 77 }], 'GET /classbooks/11/notices/users/12', 30000],
      ['putNoticesById', [11, 12, {}], 'PUT /classbooks/11/notices/12'],
      ['deleteNoticesById', [11, 12], 'DELETE /classbooks/11/notices/12'],
      ['getNoticesHistoryById', [11, 12], 'GET /classbooks/11/notices/12/history'],
      ['getNoticesCategories', [11], 'GET /classbooks/11/notices/categories'],
      ['getNoticesByEntryId', [11, 12], 'GET /classbooks/11/notices/users?entry_id=12'],
      ['postHomeworks', [11, {}], 'POST /classbooks/11/homeworks'],
      ['putHomeworksById', [11, 12, {}], 'PUT /classbooks/11/homeworks/12'],
      ['deleteHomeworksById', [11, 12], 'DELETE /classbooks/11/homeworks/12'],
      ['getHomeworksHistoryById', [11, 12], 'GET /classbooks/11/homeworks/12/history'],
      ['getHomeworksByGradeId', [11, 12, { timeout: 77 }], 'GET /classbooks/11/homeworks/grades/12', 77],
      ['getClassbooks', [11], 'GET /classbooks/11'],
      ['getStatisticsByByUserIdUrl', [11, 12], 'GET /classbooks/11/users/12/statistics', 30000],
      ['getEntriesById', [11], 'GET /classbooks/entries/11'],
      ['putEntriesById', [11, {}], 'PUT /classbooks/entries/11'],
      ['postEntriesTopicById', [11, {}], 'POST /classbooks/entries/11/topic'],
      ['getEntriesTopicHistoryById', [11], 'GET /classbooks/entries/11/topic/history'],
      [
        'getEntriesUsersByIdPaginatedSearch',
        [11, 2, 'a&b c'],
        'GET /classbooks/entries/11/users?page=2&search=a%26b%20c',
      ],
      ['getEntriesByIdUsersById', [11, 12], 'GET /classbooks/entries/11/users/12'],
      ['putEntriesByIdUsersById', [11, 12, {}, { timeout: 77 }], 'PUT /classbooks/entries/11/users/12', 77],
      ['postEntriesAbsentByIdUsersById', [11, 12, {}], 'POST /classbooks/entries/11/users/12/absent'],
      ['putEntriesAbsentTooLateByIdUsersById', [11, 12, {}], 'PUT /classbooks/entries/11/users/12/absent/too-late'],
      ['putEntriesAbsentRemoveByIdUsersById', [11, 12], 'PUT /classbooks/entries/11/users/12/absent/remove'],
      ['getEntriesByClassbookIdByEntityId', [11, 'grades', 13, '?a=b'], 'GET /classbooks/11/entries/grades/13?a=b'],
      [
        'getEntriesByClassbookIdByEntityPaginatedSearch',
        [11, 'grades', 2, 'a&b c'],
        'GET /classbooks/11/grades?search=a%26b%20c&page=2',
        30000,
      ],
      [
        'postGeneratePdfExport',
        [11, 12, '2024-11-14 15:00', '2024-11-15'],
        'POST /classbooks/11/grades/12/entries/export/generate-download-link?begins_at=2024-11-14%2015%3A00&ends_at=2024-11-15',
      ],
    ],
  ],
  [
    TimetableApi,
    [
      ['getTimetable', [11], 'GET /timetables/11'],
      ['getTimetableAppInfo', [11], 'GET /timetables/11/download'],
      ['getTimetableSubject', [11], 'GET /timetables/subjects/11'],
      [
        'getTimetableEntities',
        ['grades', true, 2, 'a&b c', 'student,teacher'],
        'GET /timetables/grades/?is_paginated=1&page=2&search=a%26b%20c&types=student%2Cteacher',
      ],
      ['getTimetableSingleEntity', ['grades', 12], 'GET /timetables/grades/12'],
      ['getTimetableSingleEntityTT', ['grades', 12], 'GET /timetables/grades/12/timetable'],
      ['getTimetableCourses', [11], 'GET /timetables/courses/11'],
      [
        'getTimetableCoursesTimetable',
        [11, '2024-11-14 15:00', '2024-11-15'],
        'GET /timetables/courses/11/timetable?begins_at=2024-11-14%2015%3A00&ends_at=2024-11-15',
      ],
      ['getTimetableLessonsCBEntryByDate', [11], 'GET /timetables/lessons/11/classbook-entry', 30000],
      ['getSchoolGrades', [], 'GET /timetables/grades'],
      ['getTimetableSchoolYears', [11], 'GET /timetables/11/years'],
      ['getTimetableSingleSchoolYears', [11], 'GET /timetable/11'],
      ['getTimetableGrades', [11, 12], 'GET /timetables/11/years/12/grades'],
      ['postTimetableUpgradeGrades', [11, {}, { timeout: 77 }], 'POST /timetables/11/upgrade-grades', 77],
      ['postTimetableSwitchSchoolyear', [11, {}], 'POST /timetables/11/switch-schoolyear'],
      ['deleteTimetableYear', [11, 12], 'DELETE /timetables/11/years/12'],
      [
        'getTimetableGradeEnrollmentsPaginatedSearch',
        [11, 'SELECTED|PENDING', 2, 'a&b c'],
        'GET /timetables/courses/11/enrollments?state=SELECTED%7CPENDING&page=2&search=a%26b%20c',
      ],
      [
        'getTimetableCourseEnrollmentsPaginatedSearch',
        [11, 'SELECTED|PENDING', 2, 'a&b c'],
        'GET /timetables/courses/11/enrollments/enrolled?state=SELECTED%7CPENDING&page=2&search=a%26b%20c',
        30000,
      ],
      ['putTimetableEnrollmentsUpdateAll', [11, {}], 'PUT /timetables/courses/11/enrollments/update-all'],
      ['putTimetableEnrollmentsUpdate', [11, {}], 'PUT /timetables/courses/11/enrollments/update'],
      [
        'putTimetableCourseEnrollmentsUpdate',
        [11, {}],
        'PUT /timetables/courses/11/enrollments/updateCourseEnrollment',
      ],
      ['deleteTimetableCourseEnrollmentsRevoke', [11, 12], 'DELETE /timetables/courses/11/enrollments/12/revoke'],
      ['getTimetableAvailable', [11], 'GET /timetables/users/11/available'],
      ['getTimetableCurseSelectionConflicts', [11, { timeout: 77 }], 'GET /timetables/users/11/courses/conflicts', 77],
      ['postTimetableEditorPushEntity', ['lessons', {}, { timeout: 77 }], 'POST /timetables/editor/push/lessons', 77],
      ['postTimetableEditorPopEntity', ['lessons', {}, { timeout: 77 }], 'POST /timetables/editor/pop/lessons', 77],
      ['postTimetableEditorPublish', [{}, { timeout: 77 }], 'POST /timetables/editor/publish', 77],
      ['getTimetableEditorVersion', [{ timeout: 77 }], 'GET /timetables/editor/versions', 77],
      ['postTimetableEditorVersion', [{}], 'POST /timetables/editor/versions'],
      ['getTimetableEditorCurrent', [{ timeout: 77 }], 'GET /timetables/editor/current', 77],
      ['postTimetableAuthLoginEnv', [{}, { timeout: 77 }], 'POST SERVICE/auth/login', 77],
      [
        'postTimetableUploadEnv',
        ['asc', 'sync=true', {}, { timeout: 77 }],
        'POST SERVICE/upload/asc/web-1.0.0?sync=true',
        77,
      ],
      ['putTimetableUploadResetHashEnv', [{}, { timeout: 77 }], 'PUT SERVICE/upload/reset-hashes', 77],
      ['putTimetableReprocessEnv', [{}, { timeout: 77 }], 'PUT SERVICE/reprocess', 77],
      ['postTimetableExternalSchoolSync', [{}, { timeout: 77 }], 'POST SERVICE/timetables/external-school-sync', 77],
    ],
  ],
  [
    MiscApi,
    [
      ['postMiscLinks', [{}], 'POST /links'],
      ['deleteMiscLinksById', [11], 'DELETE /links/11'],
      ['putMiscLinksById', [11, {}], 'PUT /links/11'],
      ['putMiscLinksReorder', [{}], 'PUT /links/reorder'],
      ['getMiscUsersFujitsuSsoById', [11], 'GET /misc/users/11/misc/fujitsu-sso'],
    ],
  ],
  [
    UsersApi,
    [
      ['getAllUsers', [{ params: { page: 2, search: 'a&b' } }], 'GET /users?page=2&search=a%26b'],
      ['postSendPush', [{}], 'POST /users/send-push'],
      ['putRecoverUser', [[11, 12]], 'PUT /users/recover', { data: '{"users":[11,12]}' }],
      ['getUserByGrade', [3], 'GET /users/?grade_id=3&limit=500'],
      ['postReferral', ['self', {}], 'POST /users/self/referral'],
      ['putRecoverSingleUserUrl', [[11]], 'PUT /users/recover', { data: '{"users":[11]}' }],
      ['putApproveUserDeletionRequest', [11], 'PUT /users/11/approve-deletion'],
      ['deleteUserManual', [{ id: 11 }], 'DELETE /users/hard-delete?user_id=11'],
      ['getEducation', [11], 'GET /users/11/education'],
      ['deleteUserSoft', ['self'], 'DELETE /users/self/delete'],
      ['deleteUserSoft', [11, { a: 1 }], 'DELETE /users/11/delete?a=1'],
      ['putRoles', [11, {}, { timeout: 77 }], 'PUT /users/11/roles', 77],
      ['getRoles', [11], 'GET /users/11/roles'],
      ['getRolesAvailable', [11], 'GET /users/11/roles/available'],
      ['putPermissions', [11, {}, { timeout: 77 }], 'PUT /users/11/permissions', 77],
      ['getPermissions', [11], 'GET /users/11/permissions'],
      ['getPermissionsAvailable', ['self'], 'GET /users/self/permissions/available'],
      ['getTeaching', [11, { timeout: 77 }], 'GET /users/11/teaching', 77],
      ['putTeaching', [11, {}], 'PUT /users/11/teaching'],
      ['putCoTeaching', [11, {}], 'PUT /users/11/teaching/co'],
    ],
  ],
  [
    AuthApi,
    [
      [
        'postAuthLogin',
        [{}, { timeout: 77, showMessages: false }],
        'POST /auth/login',
        { timeout: 77, showMessages: false },
      ],
      ['postAuthLoginIdm', [{}, { timeout: 77 }], 'POST /auth/login-idm', 77],
      ['postAuthRefresh', [{}, { timeout: 77 }], 'POST /auth/refresh', 77],
      ['postAuthPasswordReset', [{}], 'POST /auth/password-reset'],
      ['postAuthPasswordResetConfirm', [{}], 'POST /auth/password-reset/confirm'],
    ],
  ],
  [
    GeneralApi,
    [
      ['getFindSchools', [{ params: { keyword: 'a&b' } }], 'GET /find-schools?keyword=a%26b'],
      ['postLogoutAll', [], 'POST /logout-all'],
      ['postLogout', [{}, { showMessages: false }], 'POST /logout', { showMessages: false }],
      ['postApplicationsApply', [{}], 'POST /applications/apply'],
    ],
  ],
  [
    SchoolApi,
    [
      ['getSchool', ['s1'], 'GET /schools/s1'],
      ['putSchool', [{ uuid: 's1', name: 'A' }], 'PUT /schools/s1', { data: '{"uuid":"s1","name":"A"}' }],
      ['getSchoolExtended', ['s1'], 'GET /schools/s1?extended=1'],
      ['getNumberDeletionRequests', ['s1'], 'GET /schools/s1/users?filter=requested'],
      ['postMakeUsers', ['s1', {}], 'POST /schools/s1/make-users'],
      ['getContactPerson', ['s1'], 'GET /schools/s1/contact-person', { showMessages: false }],
      ['getPendingUsers', ['s1'], 'GET /schools/s1/download-users'],
      ['getKivoPartners', ['s1'], 'GET /schools/s1/kivo-partners'],
      ['deletePartner', ['s1', 'p2'], 'DELETE /schools/s1/partners/p2'],
      ['postPartner', ['s1', 'p2'], 'POST /schools/s1/partners/p2', { hideSuccessMessages: true }],
      ['getStatistics', ['s1'], 'GET /schools/s1/statistics'],
      ['postForgotEmail', ['s1', {}, { timeout: 77 }], 'POST /schools/s1/forgotten-email', 77],
      ['getSchoolRoles', ['s1'], 'GET /schools/s1/roles'],
      ['postSchoolRole', ['s1', {}], 'POST /schools/s1/roles'],
      [
        'putSchoolRoleSingle',
        ['s1', { id: 12, name: 'A' }],
        'PUT /schools/s1/roles/12',
        { data: '{"id":12,"name":"A"}' },
      ],
      ['deleteSchoolRoleSingle', ['s1', 12], 'DELETE /schools/s1/roles/12'],
      ['getOnboarding', ['s1'], 'GET /schools/s1/onboarding'],
      ['postConfirmOnboardingUrl', ['s1', {}], 'POST /schools/s1/onboarding/confirm'],
    ],
  ],
  [
    ManagementApi,
    [
      ['getSchoolTypes', [], 'GET /management/school-types'],
      ['postQuotation', ['q1', {}], 'POST /management/quotations/q1'],
      ['postSchoolContracts', ['s1', {}], 'POST /management/schools/s1/contracts'],
      ['postSchoolContractsInvoice', ['s1', 'c2', {}], 'POST /management/schools/s1/contracts/c2/invoice'],
      ['postCsvUsers', ['s1', {}, { timeout: 77 }], 'POST /management/schools/s1/csv-users', 77],
      ['getCsvImportStatus', ['s1'], 'GET /management/schools/s1/csv-import/status'],
      [
        'postCsvImportExtractTTEntities',
        ['s1', {}, { timeout: 77 }],
        'POST /management/schools/s1/csv-import/extract-timetable-entities',
        77,
      ],
      [
        'postCsvImportPublishTimetable',
        ['s1', {}, { timeout: 77 }],
        'POST /management/schools/s1/csv-import/publish-timetable-entities',
        77,
      ],
      ['deleteCsvImport', ['s1'], 'DELETE /management/schools/s1/csv-import'],
      [
        'postCsvImportKeepParentUsers',
        ['s1', 12, true],
        'POST /management/schools/s1/csv-import/parents/keep/12',
        { data: '{"is_kept":true}' },
      ],
      [
        'postCsvImportKeepParentUsers',
        ['s1', 12],
        'POST /management/schools/s1/csv-import/parents/keep/12',
        { data: '{"is_kept":false}' },
      ],
      ['postCsvImportKeepUsers', ['s1', 12], 'POST /management/schools/s1/csv-import/keep/12'],
      [
        'getCsvImportSearchUsers',
        ['s1', 'a&b c', { timeout: 77 }],
        'GET /management/schools/s1/csv-import/csv-users?search=a%26b%20c',
        77,
      ],
      [
        'getCsvImportSearchMatchingUsers',
        ['s1', 'a&b c', { timeout: 77 }],
        'GET /management/schools/s1/csv-import/matching-users?search=a%26b%20c',
        77,
      ],
      ['postCsvImportUsers', ['s1', {}, { timeout: 77 }], 'POST /management/schools/s1/csv-import/import-users', 77],
      [
        'getCsvImportAutoMatchingUsersPaginated',
        ['s1', 2, 'a&b c', '0'],
        'GET /management/schools/s1/csv-import/matching-users?page=2&search=a%26b%20c&automatched=0&',
        300_000,
      ],
      [
        'getCsvImportUnmatchingUsersPaginated',
        ['s1', 2, 'a&b c'],
        'GET /management/schools/s1/csv-import/csv-users?unmatched=true&page=2&search=a%26b%20c&direction=ASC',
      ],
      [
        'putCsvImportSaveChanges',
        ['s1'],
        'PUT /management/schools/s1/csv-import/save',
        { timeout: 300_000, data: '{}' },
      ],
      ['deleteCsvImportDeleteUser', ['s1', 12], 'DELETE /management/schools/s1/csv-import/delete/12'],
      ['postCsvImportMergeUser', ['s1', 12, {}], 'POST /management/schools/s1/csv-import/merge/12'],
      ['getDuplicatedUsers', ['s1', 2, 'a&b c'], 'GET /management/schools/s1/duplicated-users?page=2&search=a%26b%20c'],
      ['getDuplicatedUsers', ['s1', 2], 'GET /management/schools/s1/duplicated-users?page=2&search='],
      ['getBulks', ['s1'], 'GET /management/schools/s1/bulks'],
      ['getSingleBulk', ['s1', 'b2'], 'GET /management/schools/s1/bulks/b2'],
      ['putRevertBulk', ['s1', 'b2'], 'PUT /management/schools/s1/bulks/b2/revert'],
      ['getUploads', ['s1'], 'GET /management/schools/s1/uploads'],
      ['postLogo', ['s1', {}, { timeout: 77 }], 'POST /management/schools/s1/logo', 77],
      ['getPolicies', ['s1'], 'GET /management/schools/s1/policies'],
      ['postPolicies', ['s1', {}], 'POST /management/schools/s1/policies'],
      ['getExports', ['s1', 12], 'GET /management/schools/s1/classbooks/12/exports'],
      ['postCreateExport', ['s1', 12], 'POST /management/schools/s1/classbooks/12/exports/create'],
      ['getTimetableEvents', ['s1'], 'GET /management/schools/s1/timetable-events?'],
      ['getSchoolSettings', ['s1'], 'GET /management/schools/s1/properties'],
      [
        'putSchoolSettings',
        ['s1', {}, { hideSuccessMessages: true }],
        'PUT /management/schools/s1/properties',
        { hideSuccessMessages: true },
      ],
      ['getAuthDriverTypes', ['s1'], 'GET /management/schools/s1/authdrivers/drivers'],
      ['getAuthDriverSettings', ['s1'], 'GET /management/schools/s1/authdrivers'],
      ['postTestAuthDriverSettings', ['s1'], 'POST /management/schools/s1/authdrivers/test'],
      ['putAuthDriverSettings', ['s1', {}], 'PUT /management/schools/s1/authdrivers'],
      ['deleteAuthDriverSettings', ['s1'], 'DELETE /management/schools/s1/authdrivers'],
      ['putSourceDriverToSchool', ['s1', {}], 'PUT /management/schools/s1/source'],
      ['getSourceDrivers', ['a&b c'], 'GET /management/sources?search=a%26b%20c'],
      ['getSourceDriverById', ['d1'], 'GET /management/sources/d1'],
      ['putAuthSourceSettings', ['s1', {}], 'PUT /management/schools/s1/authdrivers/sources'],
      ['postDataSyncTeachers', [{}], 'POST /management/data-sync/teachers'],
    ],
  ],
  [SampleSchoolApi, [['postSampleSchool', [{}], 'POST /sample-schools', 60000]]],
  [
    DataSyncApi,
    [
      ['postImport', [], 'POST /ed-fi/webhook/import'],
      ['postExport', [{}], 'POST /ed-fi/webhook/export'],
    ],
  ],
  [
    SupportApi,
    [
      ['getFaq', [], 'GET /services/support/faq'],
      ['getFaqSearch', ['a&b c'], 'GET /services/support/faq?search=a%26b%20c'],
      ['getFaqCategory', ['a&b'], 'GET /services/support/faq?category=a%26b'],
      ['getFaqCategorySearch', ['a&b', 'c d'], 'GET /services/support/faq?category=a%26b&search=c%20d'],
      ['getFaqArticle', [12], 'GET /services/support/faq/article/12'],
      ['putFaqArticleVote', [12, 'down'], 'PUT /services/support/faq/article/12/downvote'],
      ['postFeedback', [{}, { showMessages: false }], 'POST /services/support/feedback', { showMessages: false }],
      [
        'postFeedbackNoEmail',
        [{}, { showMessages: false }],
        'POST /services/support/feedback?no-email=true',
        { showMessages: false },
      ],
      [
        'postFeedbackTimetable',
        [{}, { showMessages: false }],
        'POST /services/support/feedback-timetable',
        { showMessages: false },
      ],
      ['getAnnouncementLimited', [], 'GET /services/support/announcements?limit=3'],
      ['getAnnouncementArticle', [7], 'GET /services/support/announcements/7'],
    ],
  ],
  [
    LeadsApi,
    [
      ['getLeads', [{ params: { search: 'a&b' } }], 'GET /leads?search=a%26b'],
      ['getLeads', [{ timeout: 77 }], 'GET /leads', 77],
      ['getLeadsById', ['l1'], 'GET /leads/l1'],
      ['getLeadActivationFields', ['l1'], 'GET /leads/l1/fetch'],
      ['postActivateLeadsById', ['l1', {}], 'POST /leads/l1/activate'],
      // a link to the page that sends this must not reach any other address
      ['postVisitedLeadsById', ['../channels/12/leave?', {}], 'POST /leads/..%2Fchannels%2F12%2Fleave%3F/visited'],
      ['putManualSync', [], 'PUT /leads/manual-sync'],
    ],
  ],
  [
    RegistrationApi,
    [
      ['getInformation', [{ params: { code: 'a&b' } }], 'GET /registration/information?code=a%26b'],
      ['postCheckEmail', [{}], 'POST /registration/check-email'],
      ['postCheckUsername', [{}], 'POST /registration/check-username'],
      ['postActivationKeyRegister', [{}], 'POST /registration/activationkey/register'],
      [
        'getActivationKeySteps',
        [{ params: { code: 'a&b', school_id: 3 } }],
        'GET /registration/activationkey/steps?code=a%26b&school_id=3',
      ],
    ],
  ],
  [MonitorPublicApi, [['getMonitorSingle', [{ timeout: 77 }], 'GET /public/monitors/single', 77]]],
]

/**
 * Puts the name in front, because `it.each` spreads a row into arguments and `%s` in the title
 * takes the first of them. `as const` keeps a row a tuple with a type for each place; without it
 * the three would merge into an array of one union type, and `methods` could not be looped over
 * without a cast. `UsersApi` has two groups in the table, so its title turns up twice, as two
 * separate tests.
 */
const byName = cases.map(([api, methods]) => [api.name, api, methods] as const)

/**
 * The spy records calls and still runs the real `notice`, so messages really are raised during the
 * tests. That is why the loop below has to withdraw them as well as clear the record. It is set on
 * the module's namespace, so it sees calls from modules that import `notice`, but not calls that
 * the notices module might make to its own function directly.
 */
const notice = vi.spyOn(notices, 'notice')
// `void` matters here: `mockClear` returns the spy, which is a function, and Vitest runs a
// function returned from `beforeEach` as clean-up after the test. Without it, `notice` would be
// called once more after each test, with no arguments. Clearing drops the recorded calls but
// leaves the spy in place.
beforeEach(() => void notice.mockClear())

/**
 * Builds a reply in the shape that the transport hands over: status, headers and unparsed text.
 * Both tests use it and differ just in the content. The status is fixed at 200, so even a reply
 * with messages under `meta.errors` counts as a successful one at the level of HTTP, and the tests
 * don't cover failing status codes.
 */
const answer = (content: object) => {
  // Declares the text as JSON, as a real reply would. The headers are made anew for each answer,
  // so nothing that one call might do to them can reach the next. `Headers` ignores case when a
  // name is looked up, so the lower-case spelling makes no difference.
  const headers = new Headers({ 'content-type': 'application/json' })
  // The content goes out as a string rather than as an object, so the http layer has to parse it
  // just as it would parse a real reply. `JSON.stringify` also leaves out fields that are
  // undefined, which a test should bear in mind when it wants such a field to arrive: null
  // survives, undefined doesn't. The promise is there because a transport answers asynchronously.
  return Promise.resolve({ status: 200, headers, text: JSON.stringify(content) })
}

// Runs once for each group of the table. The first argument is needed for the title alone, hence
// the underscore. All rows of a group share one test and therefore one time limit, and they are
// awaited in turn, so a method whose promise never settles makes the whole group fail by running
// out of time.
it.each(byName)('sends the requests of %s as the platform knows them', async (_, api, methods) => {
  // Belongs to this one test, so requests of another group can't be mistaken for those of this
  // one. The server function below adds to it and the loop takes away from it again, which leaves
  // it empty between two rows as long as a method sends one request.
  const sent: Outgoing[] = []
  // Must come before the first api call, since from here on the requests of this test end up in
  // this function instead of on the network. Connecting once is enough for the whole loop: the
  // function holds on to `sent` and has no other state that would need a reset between rows.
  connectServer((outgoing) => {
    // Records before answering, so the request is already in the list when the method's promise
    // settles and the loop looks for it. What is kept is the object that the http layer hands
    // over, with the address, headers and body as they would leave the application, not the
    // arguments of the api method.
    sent.push(outgoing)
    // Carries an error and a success message together, so one reply is enough to tell the three
    // expectations apart: both shown, the error alone, or none. `data` is an empty object for
    // every row, even for methods whose real reply is a list. A method that works on its reply,
    // such as `getNumberDeletionRequests`, therefore has to get through this without throwing, or
    // it would end the test for its group.
    return answer({ data: {}, meta: { errors: ['No.'], success: ['Yes.'] } })
  })
  // Gathers the rows that differ instead of stopping at the first, so one run names all wrong
  // requests of an api. This holds for differences alone: a method that throws or rejects leaves
  // the loop at once, and what has been gathered until then isn't reported.
  const wrong = []
  // `own` is undefined for rows with three entries, which is handled where the expectation is
  // made. The loop awaits each call before the next begins. Running the rows side by side would
  // mix up `sent` and the calls of the spy, and nobody could tell which request or notice belongs
  // to which method.
  for (const [method, given, request, own] of methods) {
    // `beforeEach` clears once for the group, but the comparison needs the notices of a single
    // call. Without this line the second row would see the first row's notices too, and `shown`
    // would be `['error', 'success', 'error', 'success']` where two entries are expected.
    notice.mockClear()
    // what still shows is not told again
    notices.withdraw(notices.complaints)
    // `Reflect.get` looks the method up by its name, which the type of `api` doesn't know. `apply`
    // passes the api as `this`, so methods that reach others through `this` still work, and
    // spreads the list: `[11, {}, { timeout: 77 }]` becomes three arguments. A misspelt name gives
    // undefined, and the call to `apply` then throws. The result is dropped, because the table is
    // about requests; awaiting it makes sure that the reply has been dealt with and its notices
    // raised before they are compared.
    await (Reflect.get(api, method) as (...given: unknown[]) => Promise<unknown>).apply(api, given)
    // Takes the newest request out of the list. If a method sends nothing and the list is empty,
    // `pop` gives undefined and taking it apart throws, so a silent method can't pass unnoticed.
    // The exclamation mark merely quiets the compiler and doesn't prevent that. `method` is
    // renamed because the loop already uses this name for the api method, whereas here it is the
    // HTTP verb.
    const { method: verb, timeout, body, address } = sent.pop()!
    // Brings the request into the form of the table. Cutting `settings.apiUrl` out leaves the
    // path, so `GET` and the address for channel 11 become `GET /channels/11`, whatever the base
    // address is set to. An address that doesn't contain the base stays whole, which is why
    // `SERVICE` is spelt out in full on the other side. `data` is the raw body, and `shown` lists
    // the type of each notice in the order in which they were raised.
    const actual = {
      request: `${verb} ${address.replace(settings.apiUrl, '')}`,
      timeout,
      data: body,
      shown: notice.mock.calls.map(([{ type }]) => type),
    }
    // Evens out the three ways to write the last entry: 77 becomes `{ timeout: 77 }`, a missing
    // one becomes `{}`, and an object stays as it is. The two flags about messages are split off
    // because they aren't compared themselves but decide what `shown` must be. If they stayed in
    // `usual`, they would be spread into the expectation as extra keys, and the strict comparison
    // would fail for every row that has them.
    const { showMessages, hideSuccessMessages, ...usual } = (
      typeof own === 'number' ? { timeout: own } : (own ?? {})
    ) as Own
    // Starts from the usual values and lets the row's own ones, spread last, replace them. A body
    // of `{}` is expected if some argument turns into exactly that text; options such as `{
    // timeout: 77 }` don't, so they aren't taken for a body. For `postRemoveParent` no argument is
    // empty, so `data` is undefined at first, and then `usual` sets it to `{"parent_id":12}` and
    // the time-out to 77. A body with content in it must therefore be written out in the row, or
    // the test expects none.
    const expected = {
      request: request.replace('SERVICE', SERVICE),
      timeout: settings.timeout,
      data: given.some((value) => JSON.stringify(value) === '{}') ? '{}' : undefined,
      shown: showMessages === false ? [] : hideSuccessMessages ? ['error'] : ['error', 'success'],
      ...usual,
    }
    // The comparison is strict: a key that is missing differs from one that is undefined, so both
    // objects must name `data` even when there is no body. The order of keys doesn't matter, but
    // that of the entries in `shown` does: the error has to come before the success. The method's
    // name is stored first, since neither object contains it.
    if (!isDeepStrictEqual(actual, expected)) wrong.push([method, actual, expected])
  }
  // Comparing with an empty list, rather than checking the length, makes a failure print the
  // gathered entries: the method's name, what it sent and what was expected. An empty group would
  // pass as well, so a method without a row isn't noticed here.
  expect(wrong).toEqual([])
})

// The table checks the request of this method and ignores its result, but this method gives back a
// number worked out from the list of users. That needs a reply with real records, hence a test of
// its own.
it('counts the deletion requests that nobody has approved yet', async () => {
  // Three records, of which the first and the last have no approval date. The approved one stands
  // between them, so neither stopping at the first approval, which would give 1, nor counting the
  // whole list, which would give 3, leads to the expected 2. The null values survive the way
  // through JSON and arrive as null.
  const data = [{ deletion_approved_at: null }, { deletion_approved_at: '2024-11-14' }, { deletion_approved_at: null }]
  // Connects a server function of its own, because the one from the table answers with an empty
  // object instead of a list. The request isn't recorded or looked at, since a row of the table
  // already covers its address. The records lie under `data`, the same place as in the table's
  // reply.
  connectServer(() => answer({ data }))
  // The method is called directly, so here the compiler does check its name and argument. `toBe`
  // compares strictly, so the list of the two matching records or the string "2" would fail: the
  // caller must get the number itself.
  expect(await SchoolApi.getNumberDeletionRequests('s1')).toBe(2)
})
