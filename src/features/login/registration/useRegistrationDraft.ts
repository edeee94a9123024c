import { inject, onBeforeUnmount, provide, ref, watch, type InjectionKey, type Ref } from 'vue'
import { useRoute } from 'vue-router'

type Drafts = Map<unknown, object>
const kept: InjectionKey<Drafts> = Symbol('drafts')

/** For the frame of the steps: their unfinished input lives as long as it does. */
export const keepDrafts = () => provide(kept, new Map())

/** What a step changes until it hands it on. Who left before that finds his input again, though nobody else sees it. */
export function useRegistrationDraft<Input extends object>(given: () => Input) {
  const drafts = inject<Drafts>(kept, new Map())
  const step = useRoute().name
  const draft = ref({ ...given(), ...drafts.get(step) }) as Ref<Input>
  watch(given, (input) => (draft.value = { ...input }))
  onBeforeUnmount(() => {
    const before = new Map(Object.entries(given()))
    drafts.set(
      step,
      Object.fromEntries(Object.entries(draft.value).filter(([key, value]) => value !== before.get(key))),
    )
  })
  return draft
}
