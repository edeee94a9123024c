import { computed, ref, watch } from 'vue'
import { keepFormDraft, readFormDraft } from '@/store/formDrafts'

interface OpenTry {
  since: string
  /** the ids of those that were there before */
  known: number[]
}

/**
 * For `useSendOnce`, where a new thing waits at its lesson when its window closes, or its page ends: whether it has been sent
 * already waits beside it. Another one with the same words may have been there before.
 */
export function useOpenTry(lesson: number, part: string, present: () => readonly { id: number }[]) {
  const place = `${part}-sent`
  const kept = ref(readFormDraft<OpenTry>(lesson, place))
  watch(kept, (now) => keepFormDraft(lesson, place, now), { flush: 'sync' })
  return {
    since: computed({
      get: () => kept.value?.since,
      set: (since) =>
        (kept.value = since ? { since, known: kept.value?.known ?? present().map(({ id }) => id) } : undefined),
    }),
    isNew: ({ id }: { id: number }) => !kept.value?.known.includes(id),
  }
}
