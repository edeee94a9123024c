import { computed, inject, nextTick, provide, shallowRef, type InjectionKey, type ShallowRef } from 'vue'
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

/** What the steps of a registration have gathered. */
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

/** The name of a text that addresses students in its own way. */
export const addressed = <Name extends string>(name: Name, type: AccountType): Name | `${Name}_student` =>
  type === 'STUDENT' ? `${name}_student` : name

export const roleOf = ({ primary_role }: Registration): string => primary_role?.translated_description ?? ''

/** The steps for somebody. An e-mail address is as good as a user name, which is then only asked for to be changed. */
export const stepsFor = ({ email }: Registration, steps: readonly string[], current?: string) =>
  steps.filter((step) => step !== 'username' || !email || current === step)

const key: InjectionKey<ShallowRef<WizardData>> = Symbol('registration')

/** For the frame of the steps. */
export function provideWizard(user: Registration) {
  const data = shallowRef<WizardData>({ user })
  provide(key, data)
  return data
}

/** For a step: what was gathered so far, and how it adds something. */
export function useWizard() {
  const data = inject(key)!
  const user = computed(() => data.value.user)
  /** What comes next may depend on it. */
  async function keep(changes: Partial<WizardData>): Promise<true> {
    data.value = { ...data.value, ...changes }
    await nextTick()
    return true
  }
  return { data, user, keep }
}
