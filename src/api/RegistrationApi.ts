/*
 * Supports signing up with an activation key: it loads choices such as grades, shortcuts and
 * roles, checks e-mail and user name, and sends the registration. The checks and the final call
 * share the type `Registration`, whose fields are optional so that it can be filled bit by bit.
 */
import { path } from '@/core/http/path'
import type { UserReply } from './replies/people'
import type { GradeReply } from './replies/timetable'
import { get, post } from './verbs'

/** What the steps of a registration fill in, sent whole each time. */
export type Registration = Partial<Omit<UserReply, 'roles'>> & {
  password?: string
  /** the keys of those that were chosen here */
  roles?: (UserReply['roles'][number] | string)[]
}

export interface Shortcut {
  id: number
  shortcut: string
}

/** What somebody does at a school. */
export interface SchoolTask {
  key: string
  name: string
}

interface Information {
  grades?: Record<string, GradeReply>
  shortcuts?: { available: Shortcut[]; predicted: Shortcut[] }
  /**
   * May be a list or a record; `Object.values` reads both.
   */
  roles?: SchoolTask[] | Record<string, SchoolTask>
}

export class RegistrationApi {
  static informationUrl = () => path`/registration/information`
  static getInformation = get<Information>()(this.informationUrl)
  static checkEmailUrl = () => path`/registration/check-email`
  static postCheckEmail = post<Registration, { state: boolean }>()(this.checkEmailUrl)
  static checkUsernameUrl = () => path`/registration/check-username`
  static postCheckUsername = post<Registration, { state: boolean }>()(this.checkUsernameUrl)
  static activationKeyRegisterUrl = () => path`/registration/activationkey/register`
  /**
   * The type requires both lists, so somebody without grades sends `[]` for each.
   */
  static postActivationKeyRegister = post<Registration & { teaching_grades: number[]; teaching_co_grades: number[] }>()(
    this.activationKeyRegisterUrl,
  )
  static activationKeyStepsUrl = () => path`/registration/activationkey/steps`
  static getActivationKeySteps = get<{ user: UserReply; steps: string[] }>()(this.activationKeyStepsUrl)
}
