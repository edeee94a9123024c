/*
 * Builds the addresses under `/leads` and pairs them with typed calls that list leads, load one
 * and turn it into a school. For an activation, `getLeadActivationFields` gives a form that may be
 * partly filled, together with the contacts, school types and persons to choose from. The form
 * goes back through `postActivateLeadsById`, whose reply is typed as a school. An address builder
 * has to stand above the call that takes it, because static fields are set up from top to bottom.
 */
import { path } from '@/core/http/path'
import type { SchoolReply, SchoolType, UserReply } from './replies/people'
import { get, post, putEmpty } from './verbs'

/** A school that the sales records know, whether it uses the platform or not. */
export interface Lead extends Pick<SchoolReply, 'uuid' | 'name' | 'slink'> {
  has_kivo: boolean
  hubspot_id?: string
  app_branding?: string | null
}

export interface SchoolContact {
  school_contact_id: string
  school_contact_name: string
  school_contact_email: string
}

/** The form that turns a lead into a school. */
export interface Activation extends Partial<SchoolContact> {
  name: string
  shortcut: string
  contact_person_id?: number | null
  rollout_plan: string
  timetable_provider: string
  school_type: string
  plz: string
  /**
   * May be a text, so convert it before calculating: with two texts, `+` would join "20" and "5"
   * to "205".
   */
  student_count: number | string
  teacher_count: number | string
  locale: string
  app_branding: string
  comment: string
}

export type ActivationFields = Partial<Activation> & {
  associations: { contacts: SchoolContact[] }
  meta: { school_types: SchoolType[]; contact_persons: UserReply[] }
}

export class LeadsApi {
  static leadsUrl = () => path`/leads`
  static getLeads = get<Lead[]>()(this.leadsUrl)
  static leadsByIdUrl = (lead: string) => path`/leads/${lead}`
  static getLeadsById = get<Lead>()(this.leadsByIdUrl)
  static leadActivationFieldsUrl = (lead: string) => path`/leads/${lead}/fetch`
  static getLeadActivationFields = get<ActivationFields>()(this.leadActivationFieldsUrl)
  static activateLeadsByIdUrl = (lead: string) => path`/leads/${lead}/activate`
  static postActivateLeadsById = post<Partial<Activation>, SchoolReply>()(this.activateLeadsByIdUrl)
  static visitedLeadsByIdUrl = (lead: string) => path`/leads/${lead}/visited`
  /** The type of the visitor, in capitals. */
  static postVisitedLeadsById = post<{ type: string }>()(this.visitedLeadsByIdUrl)
  static manualSyncUrl = () => path`/leads/manual-sync`
  static putManualSync = putEmpty()(this.manualSyncUrl)
}
