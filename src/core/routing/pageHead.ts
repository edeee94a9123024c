import { shallowReactive } from 'vue'

/** What a screen says of itself in the head of the page. Without it, the application speaks in general. */
export const pageHead = shallowReactive<{ title?: string; description?: string }>({})
