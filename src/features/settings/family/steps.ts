import type { Registration } from '@/api/RegistrationApi'

/** What the wizard asks about a child. Who is registered already has a name and a class. */
export const stepTypes = {
  register: ['activation-key', 'name', 'grade', 'relation'],
  alreadyRegistrated: ['activation-key', 'relation'],
} as const

export type StepType = keyof typeof stepTypes

export interface StepEvents {
  setStepType: [type: StepType]
  nextStep: [changes: { user: Registration }]
}
