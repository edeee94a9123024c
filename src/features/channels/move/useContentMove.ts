import { computed, ref, shallowRef, watch } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import type { ChannelReply } from '@/api/replies/chat'
import { answerTo } from '@/core/http/attempt'
import { can } from '@/core/utils/can'
import { wait, waitFor } from '@/core/utils/wait'
import { channels, type Channel } from '@/models/chat/channels'
import { mySchool } from '@/models/people/me'
import { getCurrentActiveSchoolYear } from '@/models/people/schools'
import { analytics } from '@/native/analytics/analytics'

export interface Metrics {
  messages_count: number
  files_count: number
  news_count: number
}

export const metricsOf = async (channelId: number): Promise<Metrics> =>
  (await ChannelsApi.getChannelsByIdMetrics(channelId)).data

const suggestionKey = 'suggested-grade-content-move'

/** At the change of the school year, the admin of a group decides what becomes of its content. */
export function useContentMove(channel: () => Channel) {
  /** The group of the other year that fits this one. An empty record says that there is none. */
  const suggestion = shallowRef<Partial<ChannelReply> | null>()
  const suggestedChannel = computed(() => (suggestion.value?.id ? (suggestion.value as ChannelReply) : undefined))
  const channelMetrics = shallowRef<Metrics>()
  const showConfiguration = ref(false)
  const showDecline = ref(false)

  const canMoveContent = computed(() => can('move-channel-content', channel()))
  /** Otherwise it is the old group, whose content could move. */
  const isChannelOfCurrentSchoolYear = computed(() => {
    const year = mySchool.value && getCurrentActiveSchoolYear(mySchool.value)
    return Boolean(year) && channel().group === year?.key
  })

  async function getSuggestedGradeChannel({ id }: Channel) {
    if (suggestion.value !== undefined || !canMoveContent.value || wait.is(suggestionKey)) return
    try {
      const load = () => ChannelsApi.getSingleRelatedChannelForContentMove(id)
      suggestion.value = (await waitFor(suggestionKey, load)).data
    } catch {
      // the next change of the channel tries again; until then nobody is asked half a question
    }
  }
  watch(channel, getSuggestedGradeChannel, { immediate: true })

  async function showContentMoveConfiguration() {
    const oldGroup = isChannelOfCurrentSchoolYear.value ? suggestedChannel.value : channel()
    if (!oldGroup) return
    const metrics = await answerTo(() => waitFor('channel-metrics', () => metricsOf(oldGroup.id)))
    if (!metrics) return
    channelMetrics.value = metrics
    showConfiguration.value = true
  }

  async function declineContentMove() {
    const decline = isChannelOfCurrentSchoolYear.value
      ? ChannelsApi.putChannelContentMoveStartEmpty
      : ChannelsApi.putChannelContentMoveArchive
    const reply = await answerTo(() => waitFor('decline-content-move', () => decline(channel().id)))
    if (!reply) return
    showDecline.value = false
    analytics.addEvent('content-move-decline')
    channels.insertOrUpdate(reply.data)
  }

  return {
    isLoaded: computed(() => suggestion.value !== undefined),
    suggestedChannel,
    channelMetrics,
    showConfiguration,
    showDecline,
    canMoveContent,
    isChannelOfCurrentSchoolYear,
    showContentMoveConfiguration,
    declineContentMove,
  }
}
