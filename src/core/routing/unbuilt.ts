import type { Component } from 'vue'

let page: () => Promise<Component>

/** Handed over with the router: what stands in for the screens to come. */
export const connectUnbuilt = (to: typeof page) => void (page = to)

/** Stands in for a screen to come, so that links to its route work already. */
export const unbuilt = () => page()
