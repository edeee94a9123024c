import { defineStore } from 'pinia'
import { ref } from 'vue'

/** How a screen steers the film that explains it. */
export const useVideoStore = defineStore('video', () => {
  /** Closes a film that opened by itself. The film resets it. */
  const blockForceOpen = ref(false)
  /** address of a film in place of the screen's own */
  const source = ref<string | null>(null)

  return { blockForceOpen, source }
})
