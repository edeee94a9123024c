import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { useRoute } from 'vue-router'
import { useUnsaved } from '@/core/routing/useUnsaved'
import { clone, sameInAnyOrder } from '@/core/utils/data'
import { join } from '@/core/utils/join'
import { saveChange, type Change } from './saveChange'
import { useTask } from './useTask'

export interface Form<Data, Reply> extends Pick<Change<Data, Reply>, 'read' | 'write'> {
  /** as this application has it; nothing while it loads */
  record: () => Data
}

/**
 * A record while somebody edits it in a form: `copy` is his. The record may change meanwhile, by others or by what he saves
 * himself; the copy follows it, and keeps what he has changed. Who leaves the form has to be asked: `useEdited` does that.
 */
export function useCopy<Data, Reply>({ record, read, write }: Form<Data, Reply>) {
  const before: Ref<Data> = shallowRef(record())
  const copy = ref(clone(before.value)) as Ref<Data>

  function follow(now: Data, from = before.value): void {
    copy.value = clone(join(copy.value, from, now).data)
    before.value = now
  }
  // what somebody else has deleted stays until it is closed: his words are nowhere else
  watch(record, (now) => now !== undefined && follow(now))

  const { run: save, isRunning: isSaving } = useTask((written: Data = copy.value) => {
    // he may go on meanwhile
    const begun = clone(copy.value)
    return saveChange({
      before: before.value,
      written: clone(written),
      read,
      async write(data) {
        const known = before.value
        const reply = await write(data)
        // unless the record has brought it already
        if (before.value === known) follow(data, begun)
        return reply
      },
    })
  })

  return {
    copy,
    hasChanges: computed(() => !sameInAnyOrder(copy.value, before.value)),
    undo: () => void (copy.value = clone(before.value)),
    /** Answers with what `write` answers, or with nothing when it was not saved. */
    save,
    isSaving,
  }
}

/** The same for a form that has to be saved: who leaves it before is asked. */
export function useEdited<Data, Reply>(form: Form<Data, Reply>) {
  const edited = useCopy(form)
  const { path } = useRoute()
  useUnsaved({
    hasChanges: () => edited.hasChanges.value,
    isSaving: () => edited.isSaving.value,
    keeps: (to) => to.path === path,
  })
  return edited
}
