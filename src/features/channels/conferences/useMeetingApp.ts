/*
 * Gets the link into a conference, turns it into an address for the meeting app and asks the phone
 * to open that. generateConferenceLink() has to come first, since the deep link is empty until a
 * link is there. If the app doesn't open, the way leads to its store page.
 */
import { computed, ref } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import { notice } from '@/core/notices/notices'
import { settings } from '@/core/settings/settings'
import { t } from '@/core/text/texts'
import { dayjs } from '@/core/utils/dates'
import { useDevice } from '@/core/utils/useDevice'
import { isWebAddress } from '@/core/utils/webAddress'
import { analytics } from '@/native/analytics/analytics'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { getActiveConferenceByUuid, saveConference } from './activeConferences'
import { deepLinkTo } from './deepLink'

/** Hands a conference over to the meeting app of the phone. */
export function useMeetingApp(channelId: number, uuid: string) {
  const { isIOSDevice } = useDevice()
  const link = ref('')
  const isJoining = ref(false)
  /** The newer phone app around the page can open others, and says whether they are there. */
  const hasNewShell = ref(false)
  const deepLink = computed(() => {
    if (!link.value) return ''
    // The intent form is for Android without the newer shell; iOS and the newer shell get the
    // app's own scheme.
    return deepLinkTo(link.value, !hasNewShell.value && !isIOSDevice)
  })

  /** Fails when there is no way in. */
  async function generateConferenceLink(): Promise<void> {
    isJoining.value = true
    // Known before the link is set, so the address is built in the right form.
    hasNewShell.value = await nativeBridge.isPluginShellSupported()
    try {
      const { data } = await ChannelsApi.postChannelsByIdConferencesByIdJoin(channelId, uuid, undefined)
      if (!isWebAddress(data.conference_link ?? '')) throw new Error('A conference has no address of the web.')
      link.value = data.conference_link!
      // The entry counts for two hours from now, whatever end the reply names. An entry of the
      // same conference is replaced.
      saveConference({ uuid, expires_at: dayjs().add(2, 'hours').toISOString() }, link.value)
    } catch (failure) {
      // Also reached by the error thrown above. With no saved link, a link from an earlier call is
      // emptied before the failure goes on to the caller.
      link.value = getActiveConferenceByUuid(uuid)?.conference_link ?? ''
      if (!link.value) throw failure
    } finally {
      isJoining.value = false
    }
  }

  const playStoreUrl = `https://play.google.com/store/apps/details?id=${settings.meetingApp.id}`
  const openDownloadLink = () => nativeBridge.openAppUrl(isIOSDevice ? settings.meetingApp.appStoreUrl : playStoreUrl)

  async function openKivoMeetApp() {
    const answer = await nativeBridge.openAppUrl(deepLink.value)
    // Only an answer that says `completed` counts as opened; no answer at all leads to the
    // download as well.
    if (answer?.completed) return analytics.addEvent('video-conference-redirect-app')
    analytics.addEvent('video-conference-download-kivo-meet')
    await openDownloadLink()
    notice({ type: 'error', text: t('channels.join_conference.kivo_meet_not_installed') })
  }

  return { hasNewShell, deepLink, isJoining, generateConferenceLink, openDownloadLink, openKivoMeetApp }
}
