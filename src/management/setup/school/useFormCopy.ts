import { ref, watch, type Ref } from 'vue'
import { clone, compare } from '@/core/utils/data'

/** What a form changes of a record. The record may be read anew meanwhile: only another content begins anew. */
export function useFormCopy<Data extends object>(record: () => Data): Ref<Data> {
  const copy = ref(clone(record())) as Ref<Data>
  watch(record, (now, before) => {
    if (!compare(now, before)) copy.value = clone(now)
  })
  return copy
}
