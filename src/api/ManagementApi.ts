import { path } from '@/core/http/path'
import type { SchoolType, UserReply } from './replies/people'
import type { Bulk } from './SchoolApi'
import { del, get, post, postEmpty, put, putEmpty } from './verbs'

/** A line of an uploaded list of users, with the account that it may belong to. */
export interface CsvUser {
  uuid: string
  firstname: string
  lastname: string
  is_kept?: boolean
  user?: UserReply | null
  meta?: Record<string, unknown>
}

export interface ImportStatus {
  meta?: { file_name?: string | null }
  deleted?: { parent?: number }
}

/** What a list names and the timetable does not have yet. */
export interface NewEntities {
  grades: Record<string, unknown>
  teachers: Record<string, unknown>
}

export interface SourceDriver {
  uuid: string
  school_name: string
}

/** How a school signs in; the method says which other fields there are. */
export type AuthDriver = { method: string } & Record<string, unknown>

/** Matching a school's accounts with a list of hundreds takes its time. */
const matching = { timeout: 300_000 }

/**
 * The administration of a school, named by its uuid. Files go as forms that the caller builds, with a time-out of their
 * own.
 */
export class ManagementApi {
  static schoolTypesUrl = () => path`/management/school-types`
  static getSchoolTypes = get<SchoolType[]>()(this.schoolTypesUrl)
  static quotationsUrl = (quotation: string) => path`/management/quotations/${quotation}`
  static postQuotation = post<object, unknown>()(this.quotationsUrl)
  static schoolContractsUrl = (school: string) => path`/management/schools/${school}/contracts`
  static postSchoolContracts = post<object, unknown>()(this.schoolContractsUrl)
  static schoolContractsInvoiceUrl = (school: string, contract: string) =>
    path`/management/schools/${school}/contracts/${contract}/invoice`
  static postSchoolContractsInvoice = post<object, unknown>()(this.schoolContractsInvoiceUrl)

  static csvUsersUrl = (school: string) => path`/management/schools/${school}/csv-users`
  static postCsvUsers = post<FormData, Bulk>()(this.csvUsersUrl)
  static csvImportUrl = (school: string) => path`/management/schools/${school}/csv-import`
  static deleteCsvImport = del()(this.csvImportUrl)
  static csvImportStatusUrl = (school: string) => path`/management/schools/${school}/csv-import/status`
  static getCsvImportStatus = get<ImportStatus>()(this.csvImportStatusUrl)
  static csvImportExtractTTEntitiesUrl = (school: string) =>
    path`/management/schools/${school}/csv-import/extract-timetable-entities`
  static postCsvImportExtractTTEntities = post<FormData, NewEntities>()(this.csvImportExtractTTEntitiesUrl)
  static csvImportPublishTimetableUrl = (school: string) =>
    path`/management/schools/${school}/csv-import/publish-timetable-entities`
  static postCsvImportPublishTimetable = post<FormData, unknown>()(this.csvImportPublishTimetableUrl)
  static csvImportUsersUrl = (school: string) => path`/management/schools/${school}/csv-import/import-users`
  static postCsvImportUsers = post<FormData, ImportStatus>()(this.csvImportUsersUrl)
  static csvImportSaveChangesUrl = (school: string) => path`/management/schools/${school}/csv-import/save`
  static putCsvImportSaveChanges = (school: string) =>
    put<object, Bulk | null>()(this.csvImportSaveChangesUrl)(school, {}, matching)

  static csvImportParentsKeepUrl = (school: string, user: number) =>
    path`/management/schools/${school}/csv-import/parents/keep/${user}`
  static postCsvImportKeepParentUsers = (school: string, user: number, is_kept = false) =>
    post<{ is_kept: boolean }, UserReply>()(this.csvImportParentsKeepUrl)(school, user, { is_kept })
  static csvImportKeepUrl = (school: string, user: number) =>
    path`/management/schools/${school}/csv-import/keep/${user}`
  static postCsvImportKeepUsers = postEmpty<unknown>()(this.csvImportKeepUrl)
  static csvImportDeleteUserUrl = (school: string, user: number) =>
    path`/management/schools/${school}/csv-import/delete/${user}`
  static deleteCsvImportDeleteUser = del<unknown>()(this.csvImportDeleteUserUrl)
  static csvImportMergeUserUrl = (school: string, user: number) =>
    path`/management/schools/${school}/csv-import/merge/${user}`
  static postCsvImportMergeUser = post<{ csv_uuid: string }, unknown>()(this.csvImportMergeUserUrl)

  static csvImportSearchUsersUrl = (school: string, search: string) =>
    path`/management/schools/${school}/csv-import/csv-users?search=${search}`
  static getCsvImportSearchUsers = get<CsvUser[]>()(this.csvImportSearchUsersUrl)
  static csvImportSearchMatchingUsersUrl = (school: string, search: string) =>
    path`/management/schools/${school}/csv-import/matching-users?search=${search}`
  static getCsvImportSearchMatchingUsers = get<CsvUser[]>()(this.csvImportSearchMatchingUsersUrl)
  static csvImportAutoMatchingUsersPaginatedUrl = (
    school: string,
    page: number,
    search: string,
    automatched: string | number,
  ) =>
    path`/management/schools/${school}/csv-import/matching-users?page=${page}&search=${search}&automatched=${automatched}&`
  static getCsvImportAutoMatchingUsersPaginated = get<CsvUser[]>()(
    this.csvImportAutoMatchingUsersPaginatedUrl,
    matching,
  )
  static csvImportUnmatchingUsersPaginatedUrl = (school: string, page: number, search: string) =>
    path`/management/schools/${school}/csv-import/csv-users?unmatched=true&page=${page}&search=${search}&direction=ASC`
  static getCsvImportUnmatchingUsersPaginated = get<CsvUser[]>()(this.csvImportUnmatchingUsersPaginatedUrl)
  static duplicatedUsersUrl = (school: string, page: number, search = '') =>
    path`/management/schools/${school}/duplicated-users?page=${page}&search=${search}`
  static getDuplicatedUsers = (school: string, page: number, search?: string) =>
    get<UserReply[]>()(() => this.duplicatedUsersUrl(school, page, search))()

  /** The beginnings of lists in pages. */
  static csvUsersImportUrl = (school: string) => path`/management/schools/${school}/csv-import/csv-users`
  static csvImportParentsUrl = (school: string) => path`/management/schools/${school}/csv-import/parents?`
  static csvImportMatchingUsersUrl = (school: string) => path`/management/schools/${school}/csv-import/matching-users?`
  static csvImportAutoMatchingUsersUrl = (school: string, automatched: boolean) =>
    path`/management/schools/${school}/csv-import/matching-users?automatched=${String(automatched)}&`
  static timetableEventsUrl = (school: string) => path`/management/schools/${school}/timetable-events?`
  static getTimetableEvents = get<unknown[]>()(this.timetableEventsUrl)

  static bulksUrl = (school: string) => path`/management/schools/${school}/bulks`
  static getBulks = get<Bulk[]>()(this.bulksUrl)
  static singleBulkUrl = (school: string, bulk: string) => path`/management/schools/${school}/bulks/${bulk}`
  static getSingleBulk = get<Bulk>()(this.singleBulkUrl)
  static revertBulkUrl = (school: string, bulk: string) => path`/management/schools/${school}/bulks/${bulk}/revert`
  static putRevertBulk = putEmpty<unknown>()(this.revertBulkUrl)

  static uploadsUrl = (school: string) => path`/management/schools/${school}/uploads`
  static getUploads = get<unknown[]>()(this.uploadsUrl)
  static logoUrl = (school: string) => path`/management/schools/${school}/logo`
  static postLogo = post<FormData, unknown>()(this.logoUrl)
  static policiesUrl = (school: string) => path`/management/schools/${school}/policies`
  static getPolicies = get<unknown[]>()(this.policiesUrl)
  /** All of them, with what has changed. */
  static postPolicies = post<{ policies: unknown[] }, unknown>()(this.policiesUrl)
  static exportsUrl = (school: string, classbook: number | string) =>
    path`/management/schools/${school}/classbooks/${classbook}/exports`
  static getExports = get<unknown[]>()(this.exportsUrl)
  static createExportsUrl = (school: string, classbook: number | string) =>
    path`/management/schools/${school}/classbooks/${classbook}/exports/create`
  static postCreateExport = postEmpty<unknown>()(this.createExportsUrl)

  static schoolSettingsUrl = (school: string) => path`/management/schools/${school}/properties`
  /** The values are JSON texts, switches "true" or "false". */
  static getSchoolSettings = get<{ properties: Record<string, string> }>()(this.schoolSettingsUrl)
  static putSchoolSettings = put<Record<string, unknown>, unknown>()(this.schoolSettingsUrl)

  static authDriverTypesUrl = (school: string) => path`/management/schools/${school}/authdrivers/drivers`
  static getAuthDriverTypes = get<string[]>()(this.authDriverTypesUrl)
  static authDriverSettingsUrl = (school: string) => path`/management/schools/${school}/authdrivers`
  static getAuthDriverSettings = get<AuthDriver | null>()(this.authDriverSettingsUrl)
  static putAuthDriverSettings = put<AuthDriver, AuthDriver>()(this.authDriverSettingsUrl)
  static deleteAuthDriverSettings = del<unknown>()(this.authDriverSettingsUrl)
  static testAuthDriverSettingsUrl = (school: string) => path`/management/schools/${school}/authdrivers/test`
  static postTestAuthDriverSettings = postEmpty<unknown>()(this.testAuthDriverSettingsUrl)
  static authSourceSettings = (school: string) => path`/management/schools/${school}/authdrivers/sources`
  static putAuthSourceSettings = put<object, unknown>()(this.authSourceSettings)
  static schoolSource = (school: string) => path`/management/schools/${school}/source`
  static putSourceDriverToSchool = put<{ source_driver_uuid: string }, unknown>()(this.schoolSource)
  static sourceDrivers = (search: string) => path`management/sources?search=${search}`
  static getSourceDrivers = get<{ data: SourceDriver[] }>()(this.sourceDrivers)
  static sourceDriverById = (source: string) => path`management/sources/${source}`
  static getSourceDriverById = get<SourceDriver>()(this.sourceDriverById)

  static dataSyncTeachers = () => path`/management/data-sync/teachers`
  static postDataSyncTeachers = post<{ school_id: number }, unknown>()(this.dataSyncTeachers)
}
