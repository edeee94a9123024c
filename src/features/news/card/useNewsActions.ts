/*
 * Gathers what the menu of a news item can do: `may` tells which entries to offer, and the
 * functions carry them out. The item comes in as a getter and is read anew at each call, so that
 * an action meets the current item. Results of pinning and of ending a survey go into the shared
 * news store, from which other views can take them. Deleting, pinning and blocking are handed out
 * wrapped in `attempt`.
 */
import { computed } from 'vue'
import { useRouter } from 'vue-router'
import { attempt } from '@/core/http/attempt'
import { confirmModal } from '@/core/notices/confirmModal'
import { copyAndTell } from '@/core/notices/copyAndTell'
import { addressOf } from '@/core/routing/navigation'
import { t, textsOf } from '@/core/text/texts'
import { can } from '@/core/utils/can'
import { blockPerson } from '@/features/channels/shared/blockPerson'
import { clearFetchingCache, deleteById, news as stored, togglePin, type News } from '@/models/news/news'
import { me_id, schoolHas } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'
import { endSurvey } from '../shared/surveys/endSurvey'
import { openEvaluation } from '../shared/surveys/useSurveyEvaluation'

/**
 * What one can do with a news item, as far as it allows it. Nobody who isn't signed in can do anything. `refetch` hears
 * that a list stands in another order now.
 */
export function useNewsActions(news: () => News, refetch: () => void) {
  const router = useRouter()
  // Reading `news()` and `me_id` in here makes the rights follow both. Results depend on the
  // survey: if its questions are there, at least one is enough, and an empty list means no;
  // without them the right "results" decides.
  const may = computed(() => {
    const item = news()
    const isSignedIn = Boolean(me_id.value)
    const right = (action: string) => isSignedIn && can(action, item)
    const { survey } = item
    return {
      pin: right('pin'),
      update: right('update'),
      delete: right('delete'),
      /** Schools may let everybody report or block what others write. */
      moderate: isSignedIn && schoolHas('basic_admin_content_moderation') && item.user?.id !== me_id.value,
      seeResults: survey?.questions ? survey.questions.length > 0 : can('results', survey),
      endSurvey: can('end', survey),
    }
  })

  async function deleteItem() {
    // Read before the dialog opens, so that the confirmed deletion hits the item the question was
    // about, even if the getter gives another by then.
    const id = news().id!
    const { t: say } = textsOf('news.card.delete.modal')
    const isSure = await confirmModal({
      title: say('title'),
      okTitle: say('submit'),
      cancelTitle: say('cancel'),
      okVariant: 'danger',
    })
    if (!isSure) return
    await deleteById(id)
    // Comes after the deletion, so a deletion that throws leaves the cache as it is.
    if (me_id.value) await clearFetchingCache(me_id.value)
  }

  const editNews = () =>
    router.push({ name: 'news-create-channel-selection', params: { type: 'edit', id: news().id! } })

  async function pin() {
    const { id, is_pinned } = news()
    const { data } = await togglePin(id!, { is_pinned: !is_pinned })
    // Without an answer the store and the order of the list stay as they were.
    if (!data) return
    stored.insertOrUpdate(data)
    refetch()
  }

  // Handed out as `endSurvey`, a name the import already takes in here. Without a survey, or if
  // `endSurvey` returns nothing, the stored item isn't touched.
  async function end() {
    const { id, survey } = news()
    const ended = survey && (await endSurvey(survey))
    if (ended) stored.update(id!, { survey: ended })
  }

  async function openVotersList() {
    const { survey } = news()
    if (!survey) return
    await openEvaluation(router, survey)
    analytics.addEvent('survey-evaluation-news-dropdown')
  }

  // `addressOf` gives the path only. Links leave the application, so they need the origin: item 5
  // becomes the origin followed by /news/5.
  const linkTo = (id: number) => location.origin + addressOf({ name: 'single-news', params: { id } })
  const copyLinkToSingleNews = () => copyAndTell(linkTo(news().id!))

  async function softDeleteUserContentModeration() {
    // An item without a known author has nobody to block, and nothing happens.
    const author = news().user?.id
    if (author) await blockPerson(author)
  }

  /** The form names the item, and tells the support where it stands. */
  const reportContent = () => {
    const { id } = news()
    const query = { news: id, code: linkTo(id!), category: t('content_moderation.report_content') }
    return router.push({ name: 'help-send-feedback', query })
  }

  return {
    may,
    deleteItem: () => attempt(deleteItem),
    editNews,
    pin: () => attempt(pin),
    endSurvey: end,
    openVotersList,
    copyLinkToSingleNews,
    reportContent,
    softDeleteUserContentModeration: () => attempt(softDeleteUserContentModeration),
  }
}
