import { onScopeDispose, watch, type Ref } from 'vue'
import { clone } from '@/core/utils/data'
import { same } from '@/core/utils/same'
import { me_id } from '@/models/people/me'
import { keepFormDraft, keptForm, type Place } from './formDrafts'

/**
 * Lets what is written in a form outlive the page, but not the form: when that goes, its words were sent or given up. Those
 * that were to replace `stored` ones come back only while these are the same, or the change of somebody else would be lost.
 */
export function outlivePage<Words>(place: Place, part: string, words: Ref<Words>, stored?: Words): void {
  const begun = clone(words.value)
  // a page that starts may know its user later than it shows the form
  watch(
    me_id,
    () => {
      const kept = keptForm(place, part)
      if (kept && same(kept.stored, stored) && same(words.value, begun)) words.value = kept.draft as Words
    },
    { immediate: true },
  )
  watch(words, (now) => keepFormDraft(place, part, same(now, begun) ? undefined : now, stored), { deep: true })
  onScopeDispose(() => keepFormDraft(place, part))
}
