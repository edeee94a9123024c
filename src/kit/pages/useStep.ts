import { inject, onBeforeUnmount, provide, shallowRef, type InjectionKey, type ShallowRef } from 'vue'

/** What a step of a wizard tells the frame around it. The functions may read refs. */
export interface Step {
  /** whether one may go on; without it always */
  isReady?: () => boolean
  /** what is missing, said at the button while the step isn't ready */
  missing?: () => string
  /** What has to happen first, such as a question to the platform. With `false` the step stays. */
  goOn?: () => boolean | Promise<boolean>
  /** on the button, in place of "Next" */
  label?: () => string
}

const key: InjectionKey<ShallowRef<Step>> = Symbol('step')

/** For the frame: the step that shows now. */
export function provideStep() {
  const step = shallowRef<Step>({})
  provide(key, step)
  return step
}

/** For a step inside of `KSteps`. */
export function useStep(step: Step): void {
  const shown = inject(key)!
  shown.value = step
  onBeforeUnmount(() => {
    if (shown.value === step) shown.value = {}
  })
}
