/*
 * Holds the state of one voice message and sends it to the chat of the given channel.
 * `recordingStart` sets `inProgress`, `recordingStop` puts the recorded blob and its duration into
 * the same object, and the next `recordingStart` finds that blob and sends it. Sending, cancelling
 * and a denied permission all end in `reset`, which makes room for a new recording.
 */
import { computed, onMounted, reactive, ref } from 'vue'
import { notice } from '@/core/notices/notices'
import { useUnsaved } from '@/core/routing/useUnsaved'
import { t } from '@/core/text/texts'
import { can } from '@/core/utils/can'
import type { Channel } from '@/models/chat/channels'
import { files } from '@/models/cloud/files'
import { analytics } from '@/native/analytics/analytics'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { useChatStore } from '@/store/chat'

interface Recording {
  blob?: Blob
  /** in milliseconds */
  duration: number
  inProgress: boolean
}

/** A voice message from the press of the microphone until it is sent or thrown away. */
export function useVoiceMessage(channel: () => Channel) {
  const chat = useChatStore()
  const recording = reactive<Recording>({ blob: undefined, duration: 0, inProgress: false })
  const reset = () => Object.assign(recording, { blob: undefined, duration: 0, inProgress: false })

  useUnsaved({
    hasChanges: () => recording.inProgress,
    isSaving: () => false,
    // Route params are strings, so the id is made a number before it is compared.
    keeps: ({ name, params }) => name === 'channel-single-chat' && Number(params['id']) === channel().id,
  })

  const supportVoiceRecording = ref(false)
  // Until the bridge has answered, recording counts as not supported.
  onMounted(async () => (supportVoiceRecording.value = await nativeBridge.supportVoiceRecording()))
  const isRecordingSupported = computed(
    () => 'mediaDevices' in navigator && supportVoiceRecording.value && can('voice-memo', channel()),
  )

  async function sendVoice(blob: Blob) {
    const { id, chat_id } = channel()
    const { duration } = recording
    const file = { ...files.make({ duration_in_seconds: duration }), blob }
    await chat.sendVoice({ file, duration, chatId: Number(chat_id), channelId: id })
    analytics.addEvent('voice-message-sent', { duration: duration / 1000 })
  }

  return {
    recording,
    isRecordingSupported,
    /** Begins a recording, or sends the one that is ready. */
    recordingStart() {
      const { blob } = recording
      if (!blob) return void (recording.inProgress = true)
      // `sendVoice` reads the channel and the duration before its first await, so the reset below
      // cannot take them away: 4200 ms still go to the analytics as 4.2 s.
      const sending = sendVoice(blob)
      // the message is in the list by now, and cannot be sent twice
      reset()
      return sending
    },
    // `inProgress` is left as it is, so a recording that is ready but not sent still counts as
    // unsaved.
    recordingStop: (recorded: { blob: Blob; duration: number }) => Object.assign(recording, recorded),
    destroyRecorder() {
      reset()
      analytics.addEvent('voice-message-canceled')
    },
    recordingPermissionDenied() {
      reset()
      notice({ type: 'error', text: t('global.permissions.audio'), group: 'permission' })
    },
  }
}
