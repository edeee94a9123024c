/*
 * Reads and changes a single school: its record, accounts, partners, roles and onboarding. Address
 * builders are paired with typed calls; where that isn't enough, a function wraps the helper, for
 * instance to take the uuid from the record or to unwrap the reply. The lists of deleted, archived
 * and requested accounts share one address with the list of accounts and differ in the `filter`
 * parameter.
 */
import type { CallOptions, Reply } from '@/core/http/http'
import { path } from '@/core/http/path'
import type {
  AccountFilters,
  AccountRow,
  Bulk,
  ContactPerson,
  SchoolRole,
  SchoolStatistics,
} from './replies/management'
import type { SchoolReply, UserReply } from './replies/people'
import { del, get, post, postEmpty, put } from './verbs'

/**
 * Five teachers and no students are written as `amount: { teacher: 5, student: '' }`; both keys
 * have to be there.
 */
interface NewAccounts {
  /** An empty text is none. */
  amount: Record<'teacher' | 'student', number | ''>
  name: string
  allow_parent: boolean
}

/** What the outside office software wants to know of a visitor. */
interface Confirmation {
  /**
   * Optional, like the two fields after it, while `force_skip` has to be given.
   */
  __hstc?: string
  __hssc?: string
  __hsfp?: string
  force_skip: boolean
}

/** By step, in their order, whether it is done. */
export type Onboarding = Partial<
  Record<
    | 'PENDING'
    | 'SCHOOL_UPDATED'
    | 'TIMETABLE_UPDATED'
    | 'USER_UPDATED'
    | 'BASE_UPDATED'
    | 'BOOKING_COMPLETED'
    | 'COMPLETED',
    boolean
  >
> & { meta?: { bulk_uuid?: string | null } }

/** One school, named by its uuid. */
export class SchoolApi {
  static schoolsUrl = (school: string) => path`/schools/${school}`
  static getSchool = get<SchoolReply>()(this.schoolsUrl)
  /**
   * Takes the uuid for the address from the record, so a partial record will do as long as it has
   * one: `{ uuid: 'a', name: 'B' }` goes to `/schools/a`. The whole object is the body, uuid
   * included.
   */
  static putSchool = (school: Partial<SchoolReply> & { uuid: string }, options?: CallOptions) =>
    put<object, SchoolReply>()(this.schoolsUrl)(school.uuid, school, options)
  static schoolLinksUrl = (school: string, list: 'links' | 'partners') => path`/schools/${school}/${list}`
  static schoolsExtendedUrl = (school: string) => path`/schools/${school}?extended=1`
  /** Gives the record itself. `useManagementStore` holds that of the administered school. */
  static getSchoolExtended = async (school: string) => (await get<SchoolReply>()(this.schoolsExtendedUrl)(school)).data

  /**
   * `getUsers` adds its parameters to this address through the options. It casts the reply because
   * `filters` stands beside `data`, where the type that `get` gives doesn't mention it.
   */
  static usersUrl = (school: string) => path`/schools/${school}/users`
  /** One page of its accounts. */
  static getUsers = (school: string, params: object) =>
    get<AccountRow[]>()(this.usersUrl)(school, { params }) as Promise<
      Reply<AccountRow[]> & { filters?: AccountFilters | null }
    >
  static deletedUsersUrl = (school: string) => path`/schools/${school}/users?filter=deleted`
  static archivedUsersUrl = (school: string) => path`/schools/${school}/users?filter=archived`
  static duplicatedUsersUrl = (school: string) => path`/schools/${school}/duplicated-users`
  static deletionRequestUsersUrl = (school: string) => path`/schools/${school}/users?filter=requested`
  /** How many still wait for a decision. */
  static async getNumberDeletionRequests(school: string): Promise<number | undefined> {
    type Request = UserReply & { deletion_approved_at: string | null }
    // The type admits a text or null as well as a list, which is why the result is checked before
    // it is filtered.
    const { data } = await get<Request[] | string | null>()(this.deletionRequestUsersUrl)(school)
    // Without a list the number is unknown, and `undefined` keeps that apart from 0, which stands
    // for a list without open requests. Of three accounts with null, a date and null, two are
    // counted. The comparison is strict, so an account that lacks the field doesn't count.
    return Array.isArray(data) ? data.filter((user) => user.deletion_approved_at === null).length : undefined
  }
  static makeUsersUrl = (school: string) => path`/schools/${school}/make-users`
  static postMakeUsers = post<NewAccounts, Bulk>()(this.makeUsersUrl)
  static downloadUsersUrl = (school: string) => path`/schools/${school}/download-users`
  /** Files for those who have not activated their accounts yet. */
  static getPendingUsers = get<{ links?: { pdf: string; xls: string } }>()(this.downloadUsersUrl)

  static channelsUrl = (school: string) => path`/schools/${school}/channels`
  static statisticsUrl = (school: string) => path`/schools/${school}/statistics`
  static getStatistics = get<SchoolStatistics>()(this.statisticsUrl)
  static contactPersonUrl = (school: string) => path`/schools/${school}/contact-person`
  /**
   * Null is a possible reply. Messages are switched off, so a caller that wants to tell the user
   * about a failure has to do it itself.
   */
  static getContactPerson = get<ContactPerson | null>()(this.contactPersonUrl, { showMessages: false })
  static kivoPartnersUrl = (school: string) => path`/schools/${school}/kivo-partners`
  static getKivoPartners = get<ContactPerson[]>()(this.kivoPartnersUrl)
  static partnersUrl = (school: string, partner: string) => path`/schools/${school}/partners/${partner}`
  /**
   * The option applies to adding a partner; `deletePartner` uses the same address without it.
   */
  static postPartner = postEmpty()(this.partnersUrl, { hideSuccessMessages: true })
  static deletePartner = del()(this.partnersUrl)
  static forgotEmailUrl = (school: string) => path`/schools/${school}/forgotten-email`
  static postForgotEmail = post<object>()(this.forgotEmailUrl)

  static schoolsRolesUrl = (school: string) => path`/schools/${school}/roles`
  static getSchoolRoles = get<SchoolRole[]>()(this.schoolsRolesUrl)
  /**
   * The body has no `id`; the reply is a whole `SchoolRole`, whose `id` the calls for a single
   * role need.
   */
  static postSchoolRole = post<Pick<SchoolRole, 'name' | 'description' | 'users' | 'permissions'>, SchoolRole>()(
    this.schoolsRolesUrl,
  )
  static schoolsRolesSingleUrl = (school: string, role: number) => path`/schools/${school}/roles/${role}`
  /**
   * The id for the address comes from `role`. The type asks for the complete role, so changed
   * fields alone are not enough.
   */
  static putSchoolRoleSingle = (school: string, role: SchoolRole, options?: CallOptions) =>
    put<SchoolRole, SchoolRole>()(this.schoolsRolesSingleUrl)(school, role.id, role, options)
  static deleteSchoolRoleSingle = del()(this.schoolsRolesSingleUrl)

  static onboardingUrl = (school: string) => path`/schools/${school}/onboarding`
  static getOnboarding = get<Onboarding>()(this.onboardingUrl)
  static confirmOnboardingUrl = (school: string) => path`/schools/${school}/onboarding/confirm`
  /**
   * Sends the confirmation, although its name ends in `Url`; the builder is
   * `confirmOnboardingUrl`.
   */
  static postConfirmOnboardingUrl = post<Confirmation>()(this.confirmOnboardingUrl)
}
