/*
 * Creates a player for one message at the first need and turns its events into the refs that a
 * component shows. The promise of that player is kept, so preparing and playing share it. The chat
 * store knows the players by the uuid of their message, and through it a message that starts
 * pauses the others.
 */
import { computed, onBeforeUnmount, ref, shallowRef, type Ref } from 'vue'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { analytics } from '@/native/analytics/analytics'
import { useChatStore } from '@/store/chat'
import type { createPlayback } from './waveform'

type Wave = ReturnType<typeof createPlayback>

interface Source {
  uuid: string
  /** a recording that is still on its way */
  blob?: Blob
  url?: string
  /** in milliseconds */
  length: number
}

/** Plays a voice message. Only one plays at a time. */
export function usePlayback(container: Ref<HTMLElement | null>, source: () => Source) {
  const chat = useChatStore()
  const wave = shallowRef<Wave>()
  const isPlaying = ref(false)
  const audioRate = ref(1)
  /** in milliseconds; unknown until it is played */
  const position = ref<number>()
  // The full length shows until there is a position.
  const duration = computed(() => position.value ?? source().length)

  let creating: Promise<Wave | undefined> | undefined
  let gone = false

  async function create(): Promise<Wave | undefined> {
    const { createPlayback } = await import('./waveform')
    // The import takes time, and the component may have been removed meanwhile.
    if (!container.value || gone) return undefined
    const { blob, url, length } = source()
    const player = createPlayback(container.value, {})
    // A zero while nothing plays means that it is back at the start, so the full length shows
    // again. While it plays, zero stays zero, and 2.5 seconds become 2500.
    player.on('timeupdate', (seconds) => (position.value = seconds || isPlaying.value ? 1000 * seconds : undefined))
    player.on('play', () => (isPlaying.value = true))
    player.on('pause', () => (isPlaying.value = false))
    player.on('finish', end)
    // Known before it has loaded, so that forget and the unmounting can destroy it while it loads.
    wave.value = player
    try {
      await (blob ? player.loadBlob(blob) : player.load(url ?? ''))
    } catch {
      // its waves cannot be read, but the browser may still play it
      if (!gone && url) await player.load(url, [[0]], length / 1000)
    }
    return player
  }

  const prepare = () => (creating ??= create())
  /** The next press begins anew. */
  function forget() {
    wave.value?.destroy()
    // As long as the old promise stayed, prepare would return it instead of creating a player.
    creating = wave.value = undefined
  }

  function end() {
    wave.value?.setTime(0)
    setRate(1)
    chat.setPlayer(source().uuid, null)
  }

  async function toggle(player: Wave) {
    analytics.addEvent('voice-message-played/paused')
    const { uuid } = source()
    if (player.isPlaying()) {
      player.pause()
      return chat.setPlayer(uuid, null)
    }
    // A message that was paused or has ended is kept as null.
    Object.values(chat.playingVoiceMessages).forEach((other) => other?.pause())
    chat.setPlayer(uuid, player)
    await player.play()
  }

  async function play() {
    try {
      const player = await prepare()
      if (player) await toggle(player)
    } catch (failure) {
      // a press that came too soon after the last one
      if (failure instanceof DOMException && failure.name === 'AbortError') return
      forget()
      notice({ type: 'error', text: t('ui.connection_lost.check_internet') })
    }
  }

  function setRate(rate: number) {
    audioRate.value = rate
    wave.value?.setPlaybackRate(rate)
  }
  // The speeds go round: 1, 1.5, 2 and 1 again.
  const nextRate = () => setRate({ 1: 1.5, 1.5: 2 }[audioRate.value] ?? 1)

  onBeforeUnmount(() => {
    // Set first, so that a creation still under way stops or doesn't load a second time.
    gone = true
    chat.setPlayer(source().uuid, null)
    wave.value?.destroy()
  })

  // Preparing fails silently, and the next press tries again and tells it.
  return { duration, isPlaying, audioRate, prepare: () => prepare().catch(forget), play, nextRate }
}
