import { defineStore } from 'pinia'
import { ref } from 'vue'

/** How a screen steers the film that explains it. */
export const useVideoStore = defineStore('video', () => {
  /** Closes a film that opened by itself. The film resets it. */
  const blockForceOpen = ref(false)
  /** address of a film in place of the screen's own */
  const source = ref<string | null>(null)

  const SET_FORCE_OPEN = (blocked: boolean) => void (blockForceOpen.value = blocked)
  const SET_SOURCE = (address: string | null) => void (source.value = address)

  return { blockForceOpen, source, SET_FORCE_OPEN, SET_SOURCE, setSource: SET_SOURCE }
})
