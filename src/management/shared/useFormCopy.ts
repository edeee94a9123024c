import { ref, watch, type Ref } from 'vue'
import { useRoute } from 'vue-router'
import { useUnsaved } from '@/core/routing/useUnsaved'
import { clone, sameInAnyOrder } from '@/core/utils/data'
import { follow } from './follow'

/**
 * What a form changes of a record. The record may change meanwhile, by others or by what the form itself has saved. Who
 * leaves without saving is asked.
 */
export function useFormCopy<Data extends object>(record: () => Data, isSaving: () => boolean): Ref<Data> {
  const copy = ref(clone(record())) as Ref<Data>
  watch(record, (now, before) => {
    if (!sameInAnyOrder(now, before)) copy.value = follow(copy.value, before, now)
  })
  const { path } = useRoute()
  useUnsaved({
    hasChanges: () => !sameInAnyOrder(copy.value, record()),
    isSaving,
    keeps: (to) => to.path === path,
  })
  return copy
}
