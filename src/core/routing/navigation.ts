import type { RouteLocationNormalizedLoaded, RouteLocationRaw, Router } from 'vue-router'

let router: Router | undefined

/** Handed over when the application starts, so that the lower floors can read the address and change it. */
export const connectRouter = (to: Router) => void (router = to)

export const currentRoute = (): RouteLocationNormalizedLoaded | undefined => router?.currentRoute.value
export const goTo = async (to: RouteLocationRaw) => void (await router?.push(to))
