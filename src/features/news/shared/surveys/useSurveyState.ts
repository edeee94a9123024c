/*
 * Derives the reader's rights from the survey, the signed-in user and a clock. The survey comes as
 * a getter, so the values follow when it is replaced.
 */
import { computed } from 'vue'
import type { Survey } from '@/api/replies/chat'
import { momentOf } from '@/core/http/platformTime'
import { can } from '@/core/utils/can'
import { useClock } from '@/core/utils/useClock'
import { me_id } from '@/models/people/me'

/**
 * A false in is_user_voted counts; meta is asked only when the field is null or undefined.
 */
export const isAnswered = ({ is_user_voted, meta }: Survey) => Boolean(is_user_voted ?? meta?.is_user_voted)

/** What the signed-in user may see of a survey, and whether he can still take part. */
export function useSurveyState(survey: () => Survey) {
  const now = useClock()

  const isAuthor = computed(() => me_id.value !== null && (survey().user_id ?? survey().user?.id) === me_id.value)
  const hasVoted = computed(() => isAnswered(survey()))
  const end = computed(() => momentOf(survey().expires_at))
  // A flag of false does not keep a survey open: a past end finishes it too.
  const isFinished = computed(() => {
    const { is_over, meta } = survey()
    return Boolean(is_over ?? meta?.is_over) || end.value.isBefore(now.value)
  })
  const mayVote = computed(() => !hasVoted.value && can('vote', survey()))
  // The author sees results at once, others with 'before', or with 'after' once they have voted.
  const showResults = computed(() => {
    const { results_visibility } = survey()
    return isAuthor.value || results_visibility === 'before' || (results_visibility === 'after' && hasVoted.value)
  })
  return { isAuthor, hasVoted, isFinished, mayVote, showResults }
}
