/** Stands in for a screen to come, so that links to its route work already. */
export const unbuilt = () => import('./NotFoundPage.vue')
