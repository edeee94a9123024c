import { inject, onBeforeUnmount, provide, shallowRef, type InjectionKey, type ShallowRef } from 'vue'

/** What a step of a wizard tells the frame around it. The functions may read refs. */
export interface Step {
  /** whether one may go on; without it always */
  isReady?: () => boolean
  /** what is missing, said at the button while the step isn't ready */
  missing?: () => string
  /** What has to happen first, such as a question to the platform. With `false` the step stays. */
  goOn?: () => boolean | Promise<boolean>
  /** what came before is done and stays as it is */
  hideBack?: boolean
  /** on the button, in place of "Next" */
  label?: () => string
  /** It has a button of its own, and the place of "Next" stays empty. */
  hideNext?: boolean
}

const key: InjectionKey<{ shown: ShallowRef<Step>; goOn: () => void }> = Symbol('step')

/** For the frame: the step that shows now. */
export function provideStep(goOn: () => void) {
  const shown = shallowRef<Step>({})
  provide(key, { shown, goOn })
  return shown
}

/** For a step inside of `KSteps`. Answers how it goes on by itself, without a look at its fields. */
export function useStep(step: Step): () => void {
  const { shown, goOn } = inject(key)!
  shown.value = step
  onBeforeUnmount(() => {
    if (shown.value === step) shown.value = {}
  })
  return goOn
}
