import { ref } from 'vue'

/** How the next screen of a sequence comes in. The frames of such sequences give it to their `<Transition>`. */
export const transitionName = ref<'' | 'slide-left'>('')
