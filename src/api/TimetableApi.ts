/*
 * Reads and changes timetables, school years, enrolments in courses and the data of the timetable
 * editor, and talks to a separate upload service. Address builders are paired with calls from
 * `./verbs`, some of them made with `cached` or `options` instead of the usual helpers. The
 * platform's own addresses come from `path`; the group at the end goes through `service`, which
 * builds a whole address from a setting of its own. There the caller gets a token first and sends
 * it along with later calls.
 */
import { path } from '@/core/http/path'
import { settings } from '@/core/settings/settings'
import type { EntryReply } from './replies/classbook'
import type { GradeUpgrade, GradeUpgradeResult, TimetableUploader } from './replies/management'
import type { SchoolYearDetails, UserReply } from './replies/people'
import type { ChangedRecord, Period, PeriodReply, TimetableChanges } from './replies/periods'
import type {
  Candidate,
  CourseReply,
  Enrolment,
  GradeReply,
  Id,
  LessonOfDay,
  PlannerReply,
  SchoolTimetable,
  SubjectReply,
  VersionReply,
} from './replies/timetable'
import { cached, del, get, options, post, put } from './verbs'

/** Whose timetable it is. */
export type EntityType = 'users' | 'bookables' | 'grades' | 'teachers'

/** Time in which somebody is in a course; without an end, to that of the school year. */
interface Stay {
  joined_at: string
  /**
   * Has to be sent even without an end, then as null; leaving the field out doesn't compile.
   */
  left_at: string | null
}

/** The service that takes the files of other timetable programs. It has addresses and tokens of its own. */
const service = (address: string) => new URL(settings.timetableApiUrl + address, location.origin).href

export class TimetableApi {
  /** in milliseconds */
  static readonly CLASSBOOK_TIMEOUT = settings.classbookTimeout
  /** The platform compares whole timetables then. */
  static readonly PERIODS_TIMEOUT = 600_000

  static timetableUrl = (timetable: Id) => path`/timetables/${timetable}`
  static getTimetable = get<SchoolTimetable>()(this.timetableUrl)
  static timetableAppInfoUrl = (timetable: Id) => path`/timetables/${timetable}/download`
  static getTimetableAppInfo = get<TimetableUploader>()(this.timetableAppInfoUrl)
  static timetableSingleSubjectUrl = (subject: Id) => path`/timetables/subjects/${subject}`
  static getTimetableSubject = get<SubjectReply>()(this.timetableSingleSubjectUrl)
  /** The types are roles, joined with commas. */
  static timetableEntitiesUrl = (
    entityType: EntityType,
    paginated: boolean,
    page: number,
    search: string,
    types: string,
  ) => path`/timetables/${entityType}/?is_paginated=${Number(paginated)}&page=${page}&search=${search}&types=${types}`
  /**
   * `Number` writes the switch as 1 or 0, so page 2 of the teachers begins with
   * `/timetables/teachers/?is_paginated=1&page=2`. The reply type allows users and grades alike
   * and isn't narrowed by the `entityType` passed, so the caller has to tell them apart.
   */
  static getTimetableEntities = cached<(UserReply | GradeReply)[]>()(this.timetableEntitiesUrl)
  static timetableSingleEntityUrl = (entityType: EntityType, entity: Id) => path`/timetables/${entityType}/${entity}`
  static getTimetableSingleEntity = get<UserReply | GradeReply>()(this.timetableSingleEntityUrl)
  static timetableSingleEntityTTUrl = (entityType: EntityType, entity: Id) =>
    path`/timetables/${entityType}/${entity}/timetable`
  /**
   * Made with `cached`, unlike `getTimetableSingleEntity` above; look at that helper before
   * relying on a fresh reply.
   */
  static getTimetableSingleEntityTT = cached<{ lessons: LessonOfDay[] }>()(this.timetableSingleEntityTTUrl)
  /**
   * Has no call of its own here. Beginning and end may be texts or numbers, whereas the builder
   * for courses takes texts.
   */
  static timetableSingleEntityTTRangeUrl = (
    entityType: EntityType,
    entity: Id,
    beginsAt: string | number,
    endsAt: string | number,
  ) => path`timetables/${entityType}/${entity}/timetable?begins_at=${beginsAt}&ends_at=${endsAt}`
  static timetableCourseUrl = (course: Id) => path`/timetables/courses/${course}`
  static getTimetableCourses = get<CourseReply>()(this.timetableCourseUrl)
  /**
   * Beginning and end are both strings, so the compiler won't notice if they are swapped.
   */
  static timetableCoursesTimetableUrl = (course: Id, beginsAt: string, endsAt: string) =>
    path`/timetables/courses/${course}/timetable?begins_at=${beginsAt}&ends_at=${endsAt}`
  static getTimetableCoursesTimetable = get<{ lessons: LessonOfDay[] }>()(this.timetableCoursesTimetableUrl)
  static timetableLessonsCBEntryByDateUrl = (lesson: Id) => path`/timetables/lessons/${lesson}/classbook-entry`
  /**
   * The time-out is read while the class is being set up, so the constant has to stay above this
   * line. The address names just the lesson; if a date is needed, it has to go in the options.
   */
  static getTimetableLessonsCBEntryByDate = cached<EntryReply>()(this.timetableLessonsCBEntryByDateUrl, {
    timeout: this.CLASSBOOK_TIMEOUT,
  })

  /**
   * This and the next builders lead to whole lists that need no id. Among them, the grades alone
   * have a call here.
   */
  static timetableTimesUrl = () => path`/timetables/times`
  static timetableSubjectsUrl = () => path`/timetables/subjects`
  static timetableBookablesUrl = () => path`/timetables/bookables`
  static timetableHolidaysUrl = () => path`/timetables/holidays`
  static timetableGradesUrl = () => path`/timetables/grades`
  static getSchoolGrades = get<GradeReply[]>()(this.timetableGradesUrl)
  static timetableTeachersUrl = () => path`/timetables/teachers`

  static timetableSchoolYearsUrl = (timetable: Id) => path`/timetables/${timetable}/years`
  static getTimetableSchoolYears = get<SchoolYearDetails[]>()(this.timetableSchoolYearsUrl)
  static timetableSingleSchoolYearsUrl = (timetable: Id) => path`/timetable/${timetable}`
  static getTimetableSingleSchoolYears = get()(this.timetableSingleSchoolYearsUrl)
  static timetableSchoolYearGradesUrl = (timetable: Id, year: Id) => path`/timetables/${timetable}/years/${year}/grades`
  /**
   * Gives the grades of one school year, whereas `getSchoolGrades` names neither timetable nor
   * year.
   */
  static getTimetableGrades = get<GradeReply[]>()(this.timetableSchoolYearGradesUrl)
  static timetableUpgradeGradesUrl = (timetable: Id) => path`/timetables/${timetable}/upgrade-grades`
  static postTimetableUpgradeGrades = post<GradeUpgrade, GradeUpgradeResult>()(this.timetableUpgradeGradesUrl)
  static timetableSwitchSchoolyearUrl = (timetable: Id) => path`/timetables/${timetable}/switch-schoolyear`
  /**
   * The year goes in the body as `schoolyear_id`, not in the address as for the calls that concern
   * a single year.
   */
  static postTimetableSwitchSchoolyear = post<{ schoolyear_id: number }>()(this.timetableSwitchSchoolyearUrl)
  /**
   * Timetable first, then year: both are of type `Id`, so swapped arguments compile and would name
   * another record to delete.
   */
  static timetableDeleteYearUrl = (timetable: Id, year: Id) => path`/timetables/${timetable}/years/${year}`
  static deleteTimetableYear = del()(this.timetableDeleteYearUrl)
  static timetableSchoolYearPeriodsUrl = (timetable: Id, year: Id) =>
    path`/timetables/${timetable}/years/${year}/periods`
  static getTimetableSchoolYearPeriods = get<{ periods: PeriodReply[] }>()(this.timetableSchoolYearPeriodsUrl, {
    timeout: this.PERIODS_TIMEOUT,
  })
  /**
   * `force` has no default, so the caller has to decide on it each time. The changes are of type
   * `Period`, not the `PeriodReply` that reading from the same address gives, so loaded periods
   * can't simply be assumed to fit.
   */
  static putTimetableSchoolYearPeriods = put<{ force: boolean; changes: Period[] }>()(
    this.timetableSchoolYearPeriodsUrl,
    { timeout: this.PERIODS_TIMEOUT },
  )
  /**
   * Asked with GET, so the proposed periods travel as a parameter and not as a body. It lets a
   * caller see the differences before `putTimetableSchoolYearPeriods` sends the changes.
   */
  static timetableSchoolYearPeriodsDiffUrl = (timetable: Id, year: Id) =>
    path`/timetables/${timetable}/years/${year}/periods/get-diff`
  /** The parameter `changes` lists the periods as they would be. */
  static getTimetableSchoolYearPeriodsDiff = get<TimetableChanges>()(this.timetableSchoolYearPeriodsDiffUrl, {
    timeout: this.PERIODS_TIMEOUT,
  })
  /**
   * Narrows the comparison to one `entity`. The reply may be a list or a record of changes;
   * `Object.values` reads both.
   */
  static timetableSchoolYearPeriodsEntityDiffUrl = (timetable: Id, year: Id, entity: string) =>
    path`/timetables/${timetable}/years/${year}/periods/entity-diff?entity=${entity}`
  /** The same with `page`. */
  static getTimetableSchoolYearPeriodsEntityDiff = get<ChangedRecord[] | Record<string, ChangedRecord>>()(
    this.timetableSchoolYearPeriodsEntityDiffUrl,
    { timeout: this.PERIODS_TIMEOUT },
  )
  /** The beginning of a list in pages. */
  static timetableSchoolYearsUploadGroupsUrl = (timetable: Id, year: Id) =>
    path`/timetables/${timetable}/years/${year}/uploads/groups?`

  /** The state is "SELECTED", "DESELECTED" or "PENDING", or several of them joined with a vertical bar. */
  static timetableGradeEnrollmentsPaginatedSearchUrl = (course: Id, state: string, page: number, search: string) =>
    path`/timetables/courses/${course}/enrollments?state=${state}&page=${page}&search=${search}`
  static getTimetableGradeEnrollmentsPaginatedSearch = get<Candidate[]>()(
    this.timetableGradeEnrollmentsPaginatedSearchUrl,
  )
  /**
   * Takes the same four arguments as the builder above and adds `/enrolled`, but the entries are
   * `Enrolment` instead of `Candidate`. The updates below keep the two apart as well: one takes
   * `grade_enrollment_ids`, another a single `course_enrollment_id`.
   */
  static timetableCourseEnrollmentsPaginatedSearchUrl = (course: Id, state: string, page: number, search: string) =>
    path`/timetables/courses/${course}/enrollments/enrolled?state=${state}&page=${page}&search=${search}`
  static getTimetableCourseEnrollmentsPaginatedSearch = get<Enrolment[]>()(
    this.timetableCourseEnrollmentsPaginatedSearchUrl,
    { timeout: this.CLASSBOOK_TIMEOUT },
  )
  static timetableEnrollmentsUpdateAllUrl = (course: Id) => path`/timetables/courses/${course}/enrollments/update-all`
  /**
   * The body names no enrolments, just the old and the new state, so this call can't be limited to
   * single people. `putTimetableEnrollmentsUpdate` with its list of ids is there for that.
   */
  static putTimetableEnrollmentsUpdateAll = put<{ new_state: string; old_state: string }>()(
    this.timetableEnrollmentsUpdateAllUrl,
  )
  static timetableEnrollmentsUpdateUrl = (course: Id) => path`/timetables/courses/${course}/enrollments/update`
  /**
   * One state and one stay hold for the whole list of ids, so people with different dates need
   * separate calls.
   */
  static putTimetableEnrollmentsUpdate = put<Stay & { state: string; grade_enrollment_ids: Id[] }>()(
    this.timetableEnrollmentsUpdateUrl,
  )
  static timetableCourseEnrollmentsUpdateUrl = (course: Id) =>
    path`/timetables/courses/${course}/enrollments/updateCourseEnrollment`
  /**
   * Sends the stay of a single enrolment and, unlike the call above, no state.
   */
  static putTimetableCourseEnrollmentsUpdate = put<Stay & { course_enrollment_id: Id }>()(
    this.timetableCourseEnrollmentsUpdateUrl,
  )
  static timetableCourseEnrollmentsRevokeUrl = (course: Id, enrollment: Id) =>
    path`/timetables/courses/${course}/enrollments/${enrollment}/revoke`
  static deleteTimetableCourseEnrollmentsRevoke = del()(this.timetableCourseEnrollmentsRevokeUrl)
  /**
   * Serves two calls: OPTIONS to learn whether there is a choice to make, GET to load the courses.
   * The first answers in the headers, so its body stays `unknown`.
   */
  static timetableAvailableUrl = (user: Id) => path`timetables/users/${user}/available`
  /** Answers with a header: whether the user has to choose courses. */
  static optionsTimetableAvailable = options<unknown>()(this.timetableAvailableUrl, { showMessages: false })
  /** The courses by their ids. */
  static getTimetableAvailable = get<{ courses: Record<string, CourseReply> }>()(this.timetableAvailableUrl)
  static timetableCurseSelectionConflictsUrl = (user: Id) => path`timetables/users/${user}/courses/conflicts`
  /** The parameter `courses_states` is the JSON text of a list of courses with their states. */
  static getTimetableCurseSelectionConflicts = get<{ lessons: LessonOfDay[] }>()(
    this.timetableCurseSelectionConflictsUrl,
  )

  /**
   * The name is part of the address, so one call serves different kinds of records: "lessons", for
   * instance, would lead to `/timetables/editor/push/lessons`.
   */
  static timetableEditorPushEntityUrl = (entityName: string) => path`/timetables/editor/push/${entityName}`
  static postTimetableEditorPushEntity = post<object>()(this.timetableEditorPushEntityUrl)
  static timetableEditorPopEntityUrl = (entityName: string) => path`/timetables/editor/pop/${entityName}`
  /**
   * Uses POST like its counterpart above, so the method doesn't show that something is removed;
   * the option `deletes` tells the helper.
   */
  static postTimetableEditorPopEntity = post<object>()(this.timetableEditorPopEntityUrl, { deletes: true })
  static timetableEditorPublishUrl = () => path`/timetables/editor/publish`
  static postTimetableEditorPublish = post<object>()(this.timetableEditorPublishUrl)
  static timetableEditorVersionUrl = () => path`/timetables/editor/versions`
  static getTimetableEditorVersion = get<VersionReply[]>()(this.timetableEditorVersionUrl)
  /**
   * The caller brings the `id` itself. The key `copy_data_from_version` has to be written even
   * without a source. Null and undefined aren't the same there: JSON keeps a null but drops an
   * undefined field.
   */
  static postTimetableEditorVersion = post<{
    id: string
    name: string
    copy_data_from_version: string | null | undefined
  }>()(this.timetableEditorVersionUrl)
  static timetableEditorCurrentUrl = () => path`/timetables/editor/current`
  static getTimetableEditorCurrent = get<PlannerReply>()(this.timetableEditorCurrentUrl)

  /**
   * `service` joins the setting and this part as plain texts, so the part needs its leading slash.
   * `new URL` then adds the page's origin if the setting is a mere path; a setting with a host of
   * its own keeps that host.
   */
  static timetableAuthLoginEnvUrl = () => service('/auth/login')
  /**
   * Exchanges a code for a token. The other service calls have no argument for the token, so the
   * caller passes it in their options, as an `Authorization` header.
   */
  static postTimetableAuthLoginEnv = post<{ code: string }, { token: string }>()(this.timetableAuthLoginEnvUrl)
  /** The query stands in the address as it is given. */
  static timetableUploadEnvUrl = (system: string, query: string) => service(path`/upload/${system}/web-1.0.0?`) + query
  /**
   * The builder takes two arguments, so the form comes third: `postTimetableUploadEnv(system,
   * query, form)`. The query is joined on after `service` has run, and the address already ends in
   * `?`, so `a=1` is passed without a question mark of its own.
   */
  static postTimetableUploadEnv = post<FormData>()(this.timetableUploadEnvUrl)
  static timetableUploadResetHashEnvUrl = () => service('/upload/reset-hashes')
  static putTimetableUploadResetHashEnv = put<object>()(this.timetableUploadResetHashEnvUrl)
  /**
   * With the setting `/sandbox/timetable`, this becomes `/sandbox/timetable/reprocess` on the
   * page's origin.
   */
  static timetableReprocessEnvUrl = () => service('/reprocess')
  /**
   * The body comes before the options, so even an empty one has to be given:
   * `putTimetableReprocessEnv({}, { headers })`. Without it, the headers would land in the place
   * of the body.
   */
  static putTimetableReprocessEnv = put<object>()(this.timetableReprocessEnvUrl)
  /**
   * Begins with `/timetables` like the platform's own addresses, but `service` puts the address of
   * the upload service in front.
   */
  static timetableExternalSchoolSyncUrl = () => service('/timetables/external-school-sync')
  static postTimetableExternalSchoolSync = post<object>()(this.timetableExternalSchoolSyncUrl)
}
