/*
 * Asks the platform for the user's link into a conference and takes him there. The link of a
 * successful join is saved, and getConferenceLink() falls back on it when a later join fails. On
 * phones nothing is requested here; the route for joining takes over.
 */
import { useRouter } from 'vue-router'
import { ChannelsApi } from '@/api/ChannelsApi'
import type { Conference } from '@/api/replies/chat'
import { tellFailure } from '@/core/http/attempt'
import { useTask } from '@/core/http/useTask'
import { useDevice } from '@/core/utils/useDevice'
import { isWebAddress } from '@/core/utils/webAddress'
import { analytics } from '@/native/analytics/analytics'
import { getActiveConferenceByUuid, saveConference } from './activeConferences'

/** Leads into a conference: in a window of its own on computers, by the meeting app on phones. */
export function useJoining(channelId: () => number, joined: (conference: Conference) => void) {
  const router = useRouter()
  const { isMobile, isIOSDevice } = useDevice()

  async function getConferenceLink({ uuid, expires_at }: Conference): Promise<string | undefined> {
    try {
      const { data } = await ChannelsApi.postChannelsByIdConferencesByIdJoin(channelId(), uuid, undefined)
      joined(data)
      const link = data.conference_link ?? ''
      // Thrown into the catch below, so an unusable address is treated like a failed request and
      // the saved link gets its chance.
      if (!isWebAddress(link)) throw new Error('A conference has no address of the web.')
      saveConference({ uuid, expires_at }, link)
      return link
    } catch (failure) {
      const known = getActiveConferenceByUuid(uuid)?.conference_link
      // A failure is told only if no saved link makes up for it.
      if (!known) tellFailure(failure)
      return known
    }
  }

  const { run: joinConference, isRunning: joiningConference } = useTask(async (conference: Conference) => {
    analytics.addEvent('video-conference-clicked')
    if (isMobile || isIOSDevice) {
      const params = { channelId: channelId(), conferenceUuid: conference.uuid }
      return void (await router.push({ name: 'join-video-conference', params }))
    }
    // browsers allow a new window only at once
    const meeting = window.open('', '_blank')
    const link = await getConferenceLink(conference)
    // Without a link, the window opened in advance would stay behind empty.
    if (!link) return meeting?.close()
    // A blocked window is null. The join has been made and its link saved by then.
    if (!meeting) return
    analytics.addEvent('video-conference-redirected-browser')
    // Cut before the address is set, so that the meeting's page has no hold on this one.
    meeting.opener = null
    meeting.location.href = link
  })

  return { joiningConference, joinConference }
}
