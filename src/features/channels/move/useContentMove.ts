import { computed, ref, shallowRef, watch } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import type { ChannelReply } from '@/api/replies/chat'
import { ifPossible } from '@/core/http/attempt'
import { isRefused } from '@/core/http/requestError'
import { useSendOnce } from '@/core/http/sendOnce'
import { useTask } from '@/core/http/useTask'
import { can } from '@/core/utils/can'
import { channels, reloadChannel, type Channel } from '@/models/chat/channels'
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

  let isAsking = false
  /** The platform has said which group fits, or could not. */
  const wasAsked = ref(false)
  async function getSuggestedGradeChannel({ id }: Channel) {
    if (suggestion.value !== undefined || !canMoveContent.value || isAsking) return
    isAsking = true
    // the next change of the channel tries again; until then nobody is asked half a question
    const reply = await ifPossible(() => ChannelsApi.getSingleRelatedChannelForContentMove(id))
    isAsking = false
    suggestion.value = reply?.data
    wasAsked.value = true
  }
  watch(channel, getSuggestedGradeChannel, { immediate: true })

  const { run: showContentMoveConfiguration, isRunning: isOpening } = useTask(async () => {
    const oldGroup = isChannelOfCurrentSchoolYear.value ? suggestedChannel.value : channel()
    if (!oldGroup) return
    channelMetrics.value = await metricsOf(oldGroup.id)
    showConfiguration.value = true
  })

  /**
   * A group can be decided on once. Whoever got no answer learns with his next try that it has been done. If he wants
   * something else by then, the platform refuses that, and he does not take it for done.
   */
  let decision: () => Promise<ChannelReply | undefined>
  const decideOnce = useSendOnce<ChannelReply | undefined, [wanted: unknown]>(
    () => decision(),
    async () => {
      const { data } = await ChannelsApi.getChannelsById(channel().id)
      return data.meta.is_movable ? undefined : data
    },
  )
  async function decide(wanted: unknown, send: typeof decision) {
    decision = send
    try {
      return await decideOnce(wanted)
    } catch (failure) {
      // another admin may have been faster: then there is nothing left to ask
      if (isRefused(failure)) void ifPossible(() => reloadChannel(channel().id))
      throw failure
    }
  }

  /** Answers with the channel as it is then. */
  const move = (wanted: Parameters<typeof ChannelsApi.postChannelContentMoveSubmit>[0]) =>
    decide(wanted, async () => {
      const { data } = await ChannelsApi.postChannelContentMoveSubmit(wanted)
      return data[isChannelOfCurrentSchoolYear.value ? 'new_channel' : 'old_channel']
    })

  const { run: declineContentMove, isRunning: isDeclining } = useTask(async () => {
    const decline = isChannelOfCurrentSchoolYear.value
      ? ChannelsApi.putChannelContentMoveStartEmpty
      : ChannelsApi.putChannelContentMoveArchive
    const decided = await decide('nothing', async () => (await decline(channel().id)).data)
    showDecline.value = false
    analytics.addEvent('content-move-decline')
    if (decided) channels.insertOrUpdate(decided)
  })

  return {
    wasAsked,
    isLoaded: computed(() => suggestion.value !== undefined),
    suggestedChannel,
    channelMetrics,
    showConfiguration,
    showDecline,
    canMoveContent,
    isChannelOfCurrentSchoolYear,
    showContentMoveConfiguration,
    isOpening,
    move,
    declineContentMove,
    isDeclining,
  }
}
