import {
  computed,
  defineAsyncComponent,
  h,
  onMounted,
  shallowRef,
  useAttrs,
  watch,
  type Component,
  type FunctionalComponent,
} from 'vue'
import { tellOnce } from '@/core/notices/tellOnce'
import { useCover } from '@/core/routing/covers'
import { importAgain, type Loaded } from '@/core/utils/importAgain'
import { allTexts, t } from './texts'

/** What parents are told by a window that closes. */
const closing = { 'onUpdate:modelValue': [false], onClose: [], onHide: [], onHidden: [] }
function tellClosed(attrs: Record<string, unknown>): void {
  for (const [name, values] of Object.entries(closing)) {
    const listeners = [attrs[name]].flat() as (((...values: unknown[]) => void) | undefined)[]
    for (const listener of listeners) listener?.(...values)
  }
}

/** Stands in the place of a window that is on its way. A step back closes that too: it must not open on another page. */
const awaitedPart = {
  inheritAttrs: false,
  setup() {
    const attrs = useAttrs()
    useCover(
      computed(() => attrs['modelValue'] === true),
      () => tellClosed(attrs),
    )
    return () => null
  },
}

/** Stands in the place of a part that did not load: says so, and lets the parent believe that it was closed. */
const missedPart = (tryAgain: () => void) => ({
  inheritAttrs: false,
  setup() {
    const attrs = useAttrs()
    onMounted(() => {
      const advice = t(navigator.onLine ? 'ui.connection_lost.reload_page' : 'ui.connection_lost.check_internet')
      tellOnce(advice, { title: t('ui.connection_lost.header') })
      tellClosed(attrs)
    })
    // a parent that keeps its window built only opens it once more
    watch(
      () => attrs['modelValue'],
      (isOpen) => isOpen && tryAgain(),
    )
    return () => null
  },
})

interface Wishes {
  /** The texts it needs: `mainTexts` is enough for what belongs to the feed and the chats. */
  texts?: () => Promise<void>
  loadingComponent?: Component
}

/**
 * A part of a screen that loads when it first shows, together with the texts that the first screens do without. Where it
 * cannot be had, not even at a second try, the user is told, and the next press tries anew.
 */
export function laterPart<Part extends Component>(
  load: () => Promise<Loaded<Part>>,
  { texts = allTexts, loadingComponent }: Wishes = {},
): Part {
  const create = (): Component =>
    defineAsyncComponent({
      loader: async () => (await Promise.all([importAgain(load), texts()]))[0].default,
      errorComponent: missedPart(() => (part.value = create())),
      loadingComponent: loadingComponent ?? awaitedPart,
      delay: loadingComponent ? 200 : 0,
    })
  const part = shallowRef(create())
  const LaterPart: FunctionalComponent = (props, { slots }) => h(part.value, props, slots)
  LaterPart.inheritAttrs = false
  return LaterPart as unknown as Part
}
