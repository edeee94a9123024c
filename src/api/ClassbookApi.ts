import type { CallOptions } from '@/core/http/http'
import { path } from '@/core/http/path'
import { settings } from '@/core/settings/settings'
import type {
  AbsenceBody,
  AbsenceCategories,
  AbsenceReply,
  AbsenceTypeReply,
  ClassbookEntity,
  ClassbookReply,
  EntryReply,
  EntryUser,
  HomeworkBody,
  HomeworkReply,
  NoticeBody,
  NoticeCategory,
  NoticeReply,
  NoticeVersion,
  SelectableAbsenceTypes,
  TopicVersion,
} from './replies/classbook'
import type { Id } from './replies/timetable'
import { cached, del, get, post, postEmpty, put, putEmpty } from './verbs'

/** What the lists of a class book are about. */
export type ClassbookEntityType = 'grades' | 'courses' | 'users'

interface Absences {
  absences: AbsenceReply[]
}

const slow = { timeout: settings.classbookTimeout }

/** Where a method takes a `suffix`, that is the query with its question mark, appended as it is. */
export class ClassbookApi {
  /** in milliseconds */
  static readonly CLASSBOOK_TIMEOUT = settings.classbookTimeout

  static absencesUrl = (classbook: Id) => path`/classbooks/${classbook}/absences`
  /** Marks sick notes as read. */
  static putAbsences = put<{ unread_ids: string[] }>()(this.absencesUrl)
  static postAbsences = post<AbsenceBody, AbsenceReply>()(this.absencesUrl)
  static absencesUsersUrl = (classbook: Id) => path`/classbooks/${classbook}/absences/users`
  static absencesUsersByIdUrl = (classbook: Id, user: Id) => path`/classbooks/${classbook}/absences/users/${user}`
  static getAbsencesUsersById = (classbook: Id, user: Id, options?: CallOptions) =>
    get<Absences>()(this.absencesUsersByIdUrl)(classbook, user, { ...options, ...slow })
  static absencesSickWithDelPaginatedSearchUrl = (
    classbook: Id,
    page: number,
    search: string,
    filter = '',
    orderBy = '',
  ) =>
    path`/classbooks/${classbook}/absences/sick?with_deleted=1&page=${page}` +
    path`&search=${search}&filter=${filter}&order_by=${orderBy}`
  static getAbsencesSickWithDelPaginatedSearch = (
    classbook: Id,
    page: number,
    search: string,
    filter?: string,
    orderBy?: string,
  ) =>
    get<Absences>()(() => this.absencesSickWithDelPaginatedSearchUrl(classbook, page, search, filter, orderBy), slow)()
  static absencesByEntityNameEntityIdUrl = (classbook: Id, entityType: ClassbookEntityType, entity: Id, suffix = '') =>
    path`/classbooks/${classbook}/absences/${entityType}/${entity}` + suffix
  static getAbsencesByEntityNameEntityId = (
    classbook: Id,
    entityType: ClassbookEntityType,
    entity: Id,
    options?: CallOptions,
    suffix?: string,
  ) =>
    get<Absences>()(() => this.absencesByEntityNameEntityIdUrl(classbook, entityType, entity, suffix))({
      ...options,
      ...slow,
    })
  static absenceTypesByEntityNameEntityIdUrl = (classbook: Id, entityType: ClassbookEntityType, entity: Id) =>
    path`/classbooks/${classbook}/absences/${entityType}/${entity}/absences/types`
  static getAbsenceTypesByEntityNameEntityId = get<SelectableAbsenceTypes>()(this.absenceTypesByEntityNameEntityIdUrl)
  static absenceCategoriesUrl = (classbook: Id) => path`/classbooks/${classbook}/absences/types/groups`
  static getAbsenceCategories = get<AbsenceCategories>()(this.absenceCategoriesUrl)
  static absenceTypesUrl = (classbook: Id) => path`/classbooks/${classbook}/absences/types`
  static getAbsenceTypes = get<AbsenceTypeReply[]>()(this.absenceTypesUrl)
  static postAbsenceTypes = post<Pick<AbsenceTypeReply, 'state' | 'category' | 'name'>, AbsenceTypeReply>()(
    this.absenceTypesUrl,
  )
  static absenceTypesByIdUrl = (classbook: Id, type: Id) => path`/classbooks/${classbook}/absences/types/${type}`
  static putAbsenceTypesById = put<Partial<AbsenceTypeReply>, AbsenceTypeReply>()(this.absenceTypesByIdUrl)
  static deleteAbsenceTypesById = del()(this.absenceTypesByIdUrl)
  static absenceNotificationUrl = (classbook: Id) => path`/classbooks/${classbook}/absences/notify-users`
  /** Tells parents that a sick note is missing. */
  static postAbsenceNotification = post<{ absences_uuids: string[] }>()(this.absenceNotificationUrl, { onlyOnce: true })
  static absencesByIdUrl = (classbook: Id, absence: string) => path`/classbooks/${classbook}/absences/${absence}`
  static getAbsencesById = get<AbsenceReply>()(this.absencesByIdUrl)
  static putAbsencesById = put<AbsenceBody, AbsenceReply>()(this.absencesByIdUrl)
  static deleteAbsencesById = del()(this.absencesByIdUrl)
  static absencesHistoryByIdUrl = (classbook: Id, absence: string) =>
    path`/classbooks/${classbook}/absences/${absence}/history`
  static getAbsencesHistoryById = get<AbsenceReply[]>()(this.absencesHistoryByIdUrl)

  static noticesUrl = (classbook: Id) => path`/classbooks/${classbook}/notices`
  static postNotices = post<NoticeBody, NoticeReply>()(this.noticesUrl)
  static noticesUsersByIdUrl = (classbook: Id, user: Id) => path`/classbooks/${classbook}/notices/users/${user}`
  static getNoticesUsersById = (classbook: Id, user: Id, options?: CallOptions) =>
    get<NoticeReply[]>()(this.noticesUsersByIdUrl)(classbook, user, { ...options, ...slow })
  static noticesGradesByIdUrl = (classbook: Id, grade: Id) => path`/classbooks/${classbook}/notices/grades/${grade}`
  static noticesByIdUrl = (classbook: Id, notice: Id) => path`/classbooks/${classbook}/notices/${notice}`
  static putNoticesById = put<NoticeBody, NoticeReply>()(this.noticesByIdUrl)
  static deleteNoticesById = del<NoticeReply>()(this.noticesByIdUrl)
  static noticesHistoryByIdUrl = (classbook: Id, notice: Id) => path`/classbooks/${classbook}/notices/${notice}/history`
  static getNoticesHistoryById = get<NoticeVersion[]>()(this.noticesHistoryByIdUrl)
  static noticesCategoriesUrl = (classbook: Id) => path`/classbooks/${classbook}/notices/categories`
  static getNoticesCategories = get<NoticeCategory[]>()(this.noticesCategoriesUrl)
  static noticesByEntryIdUrl = (classbook: Id, entry: Id) =>
    path`/classbooks/${classbook}/notices/users?entry_id=${entry}`
  static getNoticesByEntryId = get()(this.noticesByEntryIdUrl)
  static noticesByEntityNameEntityIdUrl = (classbook: Id, entityType: ClassbookEntityType, entity: Id) =>
    path`/classbooks/${classbook}/notices/${entityType}/${entity}`

  static homeworksUrl = (classbook: Id) => path`/classbooks/${classbook}/homeworks`
  static postHomeworks = post<HomeworkBody, HomeworkReply>()(this.homeworksUrl)
  static homeworksByIdUrl = (classbook: Id, homework: Id) => path`/classbooks/${classbook}/homeworks/${homework}`
  static putHomeworksById = put<HomeworkBody, HomeworkReply>()(this.homeworksByIdUrl)
  static deleteHomeworksById = del<HomeworkReply>()(this.homeworksByIdUrl)
  static homeworksHistoryByIdUrl = (classbook: Id, homework: Id) =>
    path`/classbooks/${classbook}/homeworks/${homework}/history`
  static getHomeworksHistoryById = get<HomeworkReply[]>()(this.homeworksHistoryByIdUrl)
  static homeworksByGradeAndIdUrl = (classbook: Id, grade: Id) =>
    path`/classbooks/${classbook}/homeworks/grades/${grade}`
  static getHomeworksByGradeId = get<HomeworkReply[]>()(this.homeworksByGradeAndIdUrl)
  static homeworksByEntityNameEntityIdUrl = (classbook: Id, entityType: ClassbookEntityType, entity: Id) =>
    path`/classbooks/${classbook}/homeworks/${entityType}/${entity}`

  static classbooksUrl = (classbook: Id) => path`/classbooks/${classbook}`
  static getClassbooks = get<ClassbookReply>()(this.classbooksUrl)
  static gradesByIdUrl = (classbook: Id, grade: Id) => path`/classbooks/${classbook}/grades/${grade}`
  static coursesByIdUrl = (classbook: Id, course: Id) => path`/classbooks/${classbook}/courses/${course}`
  static usersByIdUrl = (classbook: Id, user: Id) => path`/classbooks/${classbook}/users/${user}`
  static statisticsByByUserIdUrl = (classbook: Id, user: Id) => path`/classbooks/${classbook}/users/${user}/statistics`
  static getStatisticsByByUserIdUrl = get()(this.statisticsByByUserIdUrl, slow)
  static entriesByIdUrl = (entry: Id) => path`/classbooks/entries/${entry}`
  static getEntriesById = get<EntryReply>()(this.entriesByIdUrl)
  static putEntriesById = put<{ is_absence_checked: boolean }, EntryReply>()(this.entriesByIdUrl)
  static entriesTopicByIdUrl = (entry: Id) => path`/classbooks/entries/${entry}/topic`
  static postEntriesTopicById = post<{ message: string }, EntryReply>()(this.entriesTopicByIdUrl)
  static entriesTopicHistoryByIdUrl = (entry: Id) => path`/classbooks/entries/${entry}/topic/history`
  static getEntriesTopicHistoryById = get<TopicVersion[]>()(this.entriesTopicHistoryByIdUrl)
  static entriesByIdUsersUrl = (entry: Id) => path`/classbooks/entries/${entry}/users`
  static entriesUsersByIdPaginatedSearchUrl = (entry: Id, page: number, search: string) =>
    path`/classbooks/entries/${entry}/users?page=${page}&search=${search}`
  static getEntriesUsersByIdPaginatedSearch = get<EntryUser[]>()(this.entriesUsersByIdPaginatedSearchUrl)
  static entriesByIdUsersByIdUrl = (entry: Id, user: Id) => path`/classbooks/entries/${entry}/users/${user}`
  static getEntriesByIdUsersById = get<EntryUser>()(this.entriesByIdUsersByIdUrl)
  static putEntriesByIdUsersById = put<object, EntryUser>()(this.entriesByIdUsersByIdUrl)
  static entriesAbsentByIdUsersByIdUrl = (entry: Id, user: Id) =>
    path`/classbooks/entries/${entry}/users/${user}/absent`
  /** Absent from that time on. */
  static postEntriesAbsentByIdUsersById = post<{ begins_at: string; type_id: number }, EntryUser>()(
    this.entriesAbsentByIdUsersByIdUrl,
  )
  static entriesAbsentTooLateByIdUsersByIdUrl = (entry: Id, user: Id) =>
    path`/classbooks/entries/${entry}/users/${user}/absent/too-late`
  /** Absent until that time. */
  static putEntriesAbsentTooLateByIdUsersById = put<{ ends_at: string; type_id: number }, EntryUser>()(
    this.entriesAbsentTooLateByIdUsersByIdUrl,
  )
  static entriesAbsentRemoveByIdUsersByIdUrl = (entry: Id, user: Id) =>
    path`/classbooks/entries/${entry}/users/${user}/absent/remove`
  static putEntriesAbsentRemoveByIdUsersById = putEmpty<EntryUser>()(this.entriesAbsentRemoveByIdUsersByIdUrl)
  static entriesByClassbookIdUrl = (classbook: Id) => path`/classbooks/${classbook}/entries`
  static entriesByClassbookIdByEntityIdUrl = (
    classbook: Id,
    entityType: ClassbookEntityType,
    entity: Id,
    suffix = '',
  ) => path`/classbooks/${classbook}/entries/${entityType}/${entity}` + suffix
  static getEntriesByClassbookIdByEntityId = (
    classbook: Id,
    entityType: ClassbookEntityType,
    entity: Id,
    suffix?: string,
  ) => cached<EntryReply[]>()(() => this.entriesByClassbookIdByEntityIdUrl(classbook, entityType, entity, suffix))()
  static entriesByClassbookIdByEntityPaginatedSearchUrl = (
    classbook: Id,
    entityType: ClassbookEntityType,
    page: number,
    search: string,
  ) => path`/classbooks/${classbook}/${entityType}?search=${search}&page=${page}`
  /** The list stands under the name of its kind. */
  static getEntriesByClassbookIdByEntityPaginatedSearch = cached<
    Partial<Record<ClassbookEntityType, ClassbookEntity[]>> & { meta: { total_count?: number } }
  >()(this.entriesByClassbookIdByEntityPaginatedSearchUrl, slow)
  static generatePdfExportUrl = (classbook: Id, grade: Id, beginsAt: string, endsAt: string) =>
    path`/classbooks/${classbook}/grades/${grade}/entries/export/generate-download-link` +
    path`?begins_at=${beginsAt}&ends_at=${endsAt}`
  static postGeneratePdfExport = postEmpty<{ export_url?: string }>()(this.generatePdfExportUrl)
}
