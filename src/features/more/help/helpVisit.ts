import { inject, provide, ref, shallowRef, type InjectionKey } from 'vue'
import type { Category } from '@/api/SupportApi'
import { outlivePage } from '@/store/outlivePage'

function createVisit() {
  const message = ref('')
  outlivePage('help', 'message', message)
  return {
    /** the topic that was chosen last */
    topic: shallowRef<Category>(),
    /** What somebody looks for on the start page. He finds it again when he comes back from an article. */
    search: ref(''),
    /** What he writes to the support, until it is sent. Meanwhile he may look something up. */
    message,
  }
}
const key: InjectionKey<ReturnType<typeof createVisit>> = Symbol('help visit')

/** The frame of the help pages remembers this as long as somebody looks for help. */
export const provideHelpVisit = () => provide(key, createVisit())
export const useHelpVisit = () => inject(key, createVisit, true)
