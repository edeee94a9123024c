import { onBeforeUnmount, onMounted, ref, shallowRef, type Ref } from 'vue'
import RecordPlugin from 'wavesurfer.js/plugins/record'
import { createRecording } from './waveform'

interface Recorded {
  blob: Blob
  /** in milliseconds; whole seconds only */
  duration: number
}
interface Listener {
  blobFilled: (recorded: Recorded) => void
  permissionDenied: (failure: unknown) => void
}

/** Speech is understood at this rate, in bits per second, and old phones send it quickly. */
const audioBitsPerSecond = 16_384

/** Records from the microphone from the moment at which it is shown, until it is stopped. */
export function useRecording(container: Ref<HTMLElement | null>, { blobFilled, permissionDenied }: Listener) {
  const duration = ref(0)
  const isRecording = ref(true)
  const isPlaying = ref(false)
  const wave = shallowRef<ReturnType<typeof createRecording>>()

  const waves = RecordPlugin.create({ renderRecordedAudio: false })
  let gone = false
  let timer: ReturnType<typeof setInterval>
  let recorder: MediaRecorder | undefined
  let stopWaves = () => {}
  let microphone: MediaStream | undefined

  function release() {
    isRecording.value = false
    clearInterval(timer)
    stopWaves()
    microphone?.getTracks().forEach((track) => track.stop())
  }

  async function start() {
    try {
      microphone = await navigator.mediaDevices.getUserMedia({ audio: true })
    } catch (failure) {
      if (!gone) permissionDenied(failure)
      return
    }
    if (gone) return release()
    stopWaves = waves.renderMicStream(microphone).onDestroy
    recorder = new MediaRecorder(microphone, { audioBitsPerSecond })
    recorder.addEventListener('dataavailable', ({ data }) => {
      if (gone) return
      void wave.value?.loadBlob(data)
      blobFilled({ blob: data, duration: duration.value })
    })
    // a call, or another application that takes the microphone, ends it too
    recorder.addEventListener('stop', release)
    timer = setInterval(() => (duration.value += 1000), 1000)
    recorder.start()
  }

  /** Ends the recording. After that, it plays it and pauses it. */
  function stop() {
    if (!isRecording.value) return void wave.value?.playPause()
    if (!recorder) return
    recorder.stop()
    release()
  }

  onMounted(() => {
    if (!container.value) return
    wave.value = createRecording(container.value, [waves])
    wave.value.on('play', () => (isPlaying.value = true))
    wave.value.on('pause', () => (isPlaying.value = false))
    void start()
  })
  onBeforeUnmount(() => {
    gone = true
    if (recorder?.state === 'recording') recorder.stop()
    release()
    wave.value?.destroy()
  })

  return { duration, isRecording, isPlaying, stop }
}
