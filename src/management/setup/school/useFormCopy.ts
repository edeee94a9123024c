import { ref, watch, type Ref } from 'vue'
import { useRoute } from 'vue-router'
import { useUnsaved } from '@/core/routing/useUnsaved'
import { clone, compare } from '@/core/utils/data'

type Fields = Record<string, unknown>
const hasFields = (value: unknown): value is Fields => Object(value) === value && !Array.isArray(value)

/** What somebody has changed stays as he wrote it, all else is as the record has it now. */
function follow(written: unknown, before: unknown, now: unknown): unknown {
  if (!hasFields(written) || !hasFields(before) || !hasFields(now)) return compare(written, before) ? now : written
  const names = Object.keys({ ...written, ...now })
  return Object.fromEntries(names.map((name) => [name, follow(written[name], before[name], now[name])]))
}

/**
 * What a form changes of a record. The record may change meanwhile, by others or by what the form itself has saved. Who
 * leaves without saving is asked.
 */
export function useFormCopy<Data extends object>(record: () => Data, isSaving: () => boolean): Ref<Data> {
  const copy = ref(clone(record())) as Ref<Data>
  watch(record, (now, before) => {
    if (!compare(now, before)) copy.value = clone(follow(copy.value, before, now) as Data)
  })
  const { path } = useRoute()
  useUnsaved({ hasChanges: () => !compare(copy.value, record()), isSaving, keeps: (to) => to.path === path })
  return copy
}
