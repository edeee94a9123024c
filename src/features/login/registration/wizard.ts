import type { Registration } from '@/api/RegistrationApi'
import type { UserReply } from '@/api/replies/people'
import type { GradeReply } from '@/api/replies/timetable'
import type { AccountType } from '../shared/accountType'

export interface Relation {
  value: 'MOTHER' | 'FATHER' | 'OTHER'
  label: string
  sex: string
}

/** A child whose parent registers. */
export type Child = Partial<UserReply> & { family_relation: Relation | null }

/** What the steps of a registration have gathered. Each gets it by props of the same names. */
export interface WizardData {
  user: Registration
  /** The privacy statement has been accepted. */
  disclaimer?: boolean
  /** ids of the classes that a teacher leads */
  teacherGrades?: number[]
  teacherCoGrades?: number[]
  children?: Child[]
  /** that a child can be in */
  grades?: GradeReply[]
}

/** A step has ended; with `false` it stays open. */
export interface StepEvents {
  nextStep: [changes: Partial<WizardData>, navigate?: boolean]
}

/** The name of a text that addresses students in its own way. */
export const addressed = <Name extends string>(name: Name, type: AccountType): Name | `${Name}_student` =>
  type === 'STUDENT' ? `${name}_student` : name

export const roleOf = ({ primary_role }: Registration): string => primary_role?.translated_description ?? ''

/** The step after this one. An e-mail address is as good as a user name, which is then not asked for. */
export function stepAfter(steps: readonly string[], current: number, { user }: WizardData): string | undefined {
  const skipsUsername = steps[current] === 'email' && steps[current + 1] === 'username' && user.email
  return steps[current + (skipsUsername ? 2 : 1)]
}
