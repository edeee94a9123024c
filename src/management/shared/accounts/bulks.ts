import { ref } from 'vue'

/** Counts the accounts that this window has made together. Whoever waits for them in the history finds them there. */
export const madeBulks = ref(0)
