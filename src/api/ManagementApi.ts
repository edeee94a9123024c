/*
 * Pairs address builders for school administration with typed calls made by the helpers in
 * `./verbs`. A call takes the arguments of its address first, then a body if it has one, then
 * options. The static fields refer to each other through `this` while the class is being set up,
 * so a builder has to stand above the call that receives it. A large part serves the CSV import:
 * uploading, reading the status, deciding about single accounts and saving. Some builders have no
 * call here and just give an address.
 */
import { path } from '@/core/http/path'
import type {
  AuthDriver,
  Bulk,
  ClassbookExport,
  CsvMatch,
  CsvUser,
  ImportStatus,
  NewEntities,
  PolicyPermission,
  SourceDriver,
} from './replies/management'
import type { SchoolType, UserReply } from './replies/people'
import { del, get, post, postEmpty, put, putEmpty } from './verbs'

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
  /**
   * The body is typed as `object`, so the compiler doesn't check its fields, here or in the two
   * contract calls below.
   */
  static postQuotation = post<object>()(this.quotationsUrl)
  static schoolContractsUrl = (school: string) => path`/management/schools/${school}/contracts`
  static postSchoolContracts = post<object>()(this.schoolContractsUrl)
  static schoolContractsInvoiceUrl = (school: string, contract: string) =>
    path`/management/schools/${school}/contracts/${contract}/invoice`
  static postSchoolContractsInvoice = post<object>()(this.schoolContractsInvoiceUrl)

  static csvUsersUrl = (school: string) => path`/management/schools/${school}/csv-users`
  /**
   * The reply is typed as a `Bulk`, like the entries of `getBulks` and a successful
   * `putCsvImportSaveChanges`.
   */
  static postCsvUsers = post<FormData, Bulk>()(this.csvUsersUrl)
  static csvImportUrl = (school: string) => path`/management/schools/${school}/csv-import`
  static deleteCsvImport = del()(this.csvImportUrl)
  static csvImportStatusUrl = (school: string) => path`/management/schools/${school}/csv-import/status`
  static getCsvImportStatus = get<ImportStatus>()(this.csvImportStatusUrl)
  static csvImportExtractTTEntitiesUrl = (school: string) =>
    path`/management/schools/${school}/csv-import/extract-timetable-entities`
  /**
   * Gives what it found as `NewEntities`, whereas `postCsvImportPublishTimetable` below declares
   * no reply type. Both take a form.
   */
  static postCsvImportExtractTTEntities = post<FormData, NewEntities>()(this.csvImportExtractTTEntitiesUrl)
  static csvImportPublishTimetableUrl = (school: string) =>
    path`/management/schools/${school}/csv-import/publish-timetable-entities`
  static postCsvImportPublishTimetable = post<FormData>()(this.csvImportPublishTimetableUrl)
  static csvImportUsersUrl = (school: string) => path`/management/schools/${school}/csv-import/import-users`
  /**
   * Replies with the same type as `getCsvImportStatus`, so a caller can handle the first answer
   * and later status requests with the same code.
   */
  static postCsvImportUsers = post<FormData, ImportStatus>()(this.csvImportUsersUrl)
  static csvImportSaveChangesUrl = (school: string) => path`/management/schools/${school}/csv-import/save`
  /**
   * The school in the address is the whole message; the empty object just fills the place of the
   * body, so that `matching` lands in the place of the options. The reply may be null instead of a
   * `Bulk`, so check it before reading its fields.
   */
  static putCsvImportSaveChanges = (school: string) =>
    put<object, Bulk | null>()(this.csvImportSaveChangesUrl)(school, {}, matching)

  static csvImportParentsKeepUrl = (school: string, user: number) =>
    path`/management/schools/${school}/csv-import/parents/keep/${user}`
  /**
   * Without a third argument the flag is sent as false: `(school, 7)` posts `{ is_kept: false }`
   * for user 7. To keep a parent, pass true explicitly.
   */
  static postCsvImportKeepParentUsers = (school: string, user: number, is_kept = false) =>
    post<{ is_kept: boolean }, CsvMatch>()(this.csvImportParentsKeepUrl)(school, user, { is_kept })
  static csvImportKeepUrl = (school: string, user: number) =>
    path`/management/schools/${school}/csv-import/keep/${user}`
  /**
   * Unlike the call for parents above, this one has no body and so no flag; the address alone
   * names the account to keep.
   */
  static postCsvImportKeepUsers = postEmpty()(this.csvImportKeepUrl)
  static csvImportDeleteUserUrl = (school: string, user: number) =>
    path`/management/schools/${school}/csv-import/delete/${user}`
  static deleteCsvImportDeleteUser = del()(this.csvImportDeleteUserUrl)
  static csvImportMergeUserUrl = (school: string, user: number) =>
    path`/management/schools/${school}/csv-import/merge/${user}`
  /**
   * The address carries the number of the user and the body the `csv_uuid` to merge with it, so a
   * call reads `postCsvImportMergeUser(school, 7, { csv_uuid })`.
   */
  static postCsvImportMergeUser = post<{ csv_uuid: string }>()(this.csvImportMergeUserUrl)

  static csvImportSearchUsersUrl = (school: string, search: string) =>
    path`/management/schools/${school}/csv-import/csv-users?search=${search}`
  /**
   * The reply may be a list or a record of users. `Object.values` reads both, while `map` or
   * `length` would fail on a record.
   */
  static getCsvImportSearchUsers = get<CsvUser[] | Record<string, CsvUser>>()(this.csvImportSearchUsersUrl)
  /**
   * Searches `matching-users`, while the builder above searches `csv-users`. The entries differ
   * too: `CsvMatch` here, `CsvUser` there.
   */
  static csvImportSearchMatchingUsersUrl = (school: string, search: string) =>
    path`/management/schools/${school}/csv-import/matching-users?search=${search}`
  static getCsvImportSearchMatchingUsers = get<CsvMatch[]>()(this.csvImportSearchMatchingUsersUrl)
  /**
   * Page 2 with the search "an" and `automatched` 1 ends in `?page=2&search=an&automatched=1&`.
   * The closing `&` lets a further parameter follow directly.
   */
  static csvImportAutoMatchingUsersPaginatedUrl = (
    school: string,
    page: number,
    search: string,
    automatched: string | number,
  ) =>
    path`/management/schools/${school}/csv-import/matching-users?page=${page}&search=${search}&automatched=${automatched}&`
  /**
   * The time-out of 300,000 ms, which is five minutes, is given along with the builder, so callers
   * need not pass it.
   */
  static getCsvImportAutoMatchingUsersPaginated = get<CsvMatch[]>()(
    this.csvImportAutoMatchingUsersPaginatedUrl,
    matching,
  )
  /**
   * `unmatched=true` and `direction=ASC` are fixed in the address; callers choose the page and the
   * search text.
   */
  static csvImportUnmatchingUsersPaginatedUrl = (school: string, page: number, search: string) =>
    path`/management/schools/${school}/csv-import/csv-users?unmatched=true&page=${page}&search=${search}&direction=ASC`
  static getCsvImportUnmatchingUsersPaginated = get<CsvUser[]>()(this.csvImportUnmatchingUsersPaginatedUrl)
  /**
   * `getDuplicatedUsers` leaves `search` optional and hands it on as it is; if it is undefined,
   * the default here turns it into an empty text. The arguments are already bound inside the
   * builder it passes to `get`, which is why the resulting call is made with none.
   */
  static duplicatedUsersUrl = (school: string, page: number, search = '') =>
    path`/management/schools/${school}/duplicated-users?page=${page}&search=${search}`
  /** In groups of those who may be the same person. */
  static getDuplicatedUsers = (school: string, page: number, search?: string) =>
    get<UserReply[][]>()(() => this.duplicatedUsersUrl(school, page, search))()

  /** The beginnings of lists in pages. */
  static csvUsersImportUrl = (school: string) => path`/management/schools/${school}/csv-import/csv-users`
  /**
   * Ends in a question mark so that a caller can append parameters directly, such as `page=2`,
   * without adding another question mark.
   */
  static csvImportParentsUrl = (school: string) => path`/management/schools/${school}/csv-import/parents?`
  static csvImportMatchingUsersUrl = (school: string) => path`/management/schools/${school}/csv-import/matching-users?`
  /**
   * Already holds a parameter and therefore ends in `&`: with true, the query so far is
   * `?automatched=true&`. `String` writes the switch as a word, whereas the paginated builder
   * above takes a text or a number.
   */
  static csvImportAutoMatchingUsersUrl = (school: string, automatched: boolean) =>
    path`/management/schools/${school}/csv-import/matching-users?automatched=${String(automatched)}&`
  static timetableEventsUrl = (school: string) => path`/management/schools/${school}/timetable-events?`
  /**
   * The entries are `unknown`, so a caller has to check or cast them before reading a field. The
   * same goes for `getUploads`.
   */
  static getTimetableEvents = get<unknown[]>()(this.timetableEventsUrl)

  static bulksUrl = (school: string) => path`/management/schools/${school}/bulks`
  static getBulks = get<Bulk[]>()(this.bulksUrl)
  static singleBulkUrl = (school: string, bulk: string) => path`/management/schools/${school}/bulks/${bulk}`
  static getSingleBulk = get<Bulk>()(this.singleBulkUrl)
  static revertBulkUrl = (school: string, bulk: string) => path`/management/schools/${school}/bulks/${bulk}/revert`
  static putRevertBulk = putEmpty()(this.revertBulkUrl)

  static uploadsUrl = (school: string) => path`/management/schools/${school}/uploads`
  static getUploads = get<unknown[]>()(this.uploadsUrl)
  static logoUrl = (school: string) => path`/management/schools/${school}/logo`
  static postLogo = post<FormData>()(this.logoUrl)
  static policiesUrl = (school: string) => path`/management/schools/${school}/policies`
  static getPolicies = get<PolicyPermission[]>()(this.policiesUrl)
  /** All of them, with what has changed. */
  static postPolicies = post<{ policies: PolicyPermission[] }>()(this.policiesUrl)
  static exportsUrl = (school: string, classbook: number | string) =>
    path`/management/schools/${school}/classbooks/${classbook}/exports`
  static getExports = get<ClassbookExport[]>()(this.exportsUrl)
  static createExportsUrl = (school: string, classbook: number | string) =>
    path`/management/schools/${school}/classbooks/${classbook}/exports/create`
  /**
   * Declares no reply type; the exports of a classbook are read with `getExports`, by the same
   * school and classbook.
   */
  static postCreateExport = postEmpty()(this.createExportsUrl)

  static schoolSettingsUrl = (school: string) => path`/management/schools/${school}/properties`
  /** The values are JSON texts, switches "true" or "false". */
  static getSchoolSettings = get<{ properties: Record<string, string> }>()(this.schoolSettingsUrl)
  /**
   * Reading gives texts under `properties`, but the body here is a record of unknown values, so
   * the compiler won't notice if its shape differs from what was read.
   */
  static putSchoolSettings = put<Record<string, unknown>>()(this.schoolSettingsUrl)

  static authDriverTypesUrl = (school: string) => path`/management/schools/${school}/authdrivers/drivers`
  static getAuthDriverTypes = get<string[]>()(this.authDriverTypesUrl)
  static authDriverSettingsUrl = (school: string) => path`/management/schools/${school}/authdrivers`
  /**
   * Null is a possible reply, so check for it before filling a form. Reading, writing and deleting
   * share one address and differ in the HTTP method.
   */
  static getAuthDriverSettings = get<AuthDriver | null>()(this.authDriverSettingsUrl)
  static putAuthDriverSettings = put<AuthDriver, AuthDriver>()(this.authDriverSettingsUrl)
  static deleteAuthDriverSettings = del()(this.authDriverSettingsUrl)
  static testAuthDriverSettingsUrl = (school: string) => path`/management/schools/${school}/authdrivers/test`
  /**
   * Sends no body, so unsaved values of a form are not part of the test request; they have to go
   * through `putAuthDriverSettings` first.
   */
  static postTestAuthDriverSettings = postEmpty()(this.testAuthDriverSettingsUrl)
  static authSourceSettings = (school: string) => path`/management/schools/${school}/authdrivers/sources`
  static putAuthSourceSettings = put<object>()(this.authSourceSettings)
  static schoolSource = (school: string) => path`/management/schools/${school}/source`
  static putSourceDriverToSchool = put<{ source_driver_uuid: string }>()(this.schoolSource)
  static sourceDrivers = (search: string) => path`management/sources?search=${search}`
  /**
   * The list lies one level deeper than in `getBulks`: the reply's `data` is itself an object with
   * `data`, so the drivers are at `reply.data.data`.
   */
  static getSourceDrivers = get<{ data: SourceDriver[] }>()(this.sourceDrivers)
  static sourceDriverById = (source: string) => path`management/sources/${source}`
  static getSourceDriverById = get<SourceDriver>()(this.sourceDriverById)

  static dataSyncTeachers = () => path`/management/data-sync/teachers`
  /**
   * The school goes in the body as a number here, not in the address.
   */
  static postDataSyncTeachers = post<{ school_id: number }>()(this.dataSyncTeachers)
}
