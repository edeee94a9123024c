import type { RouteLocationNormalizedLoaded, RouteLocationRaw, Router } from 'vue-router'

let router: Router | undefined

/** Handed over when the application starts, so that the lower floors can read the address and change it. */
export const connectRouter = (to: Router) => void (router = to)

export const currentRoute = (): RouteLocationNormalizedLoaded | undefined => router?.currentRoute.value

/**
 * Tells later whether the user is still on the page of now, or on one whose path begins with `area`. A late answer must
 * not carry him away from where he has gone to since.
 */
export function stillHere(area?: string): () => boolean {
  const path = currentRoute()?.path
  return () => (area ? currentRoute()?.path.startsWith(area) : currentRoute()?.path === path) ?? false
}

export const goTo = async (to: RouteLocationRaw) => void (await router?.push(to))

const idleMoment = () =>
  new Promise<unknown>((pass) =>
    'requestIdleCallback' in window ? requestIdleCallback(pass, { timeout: 3000 }) : setTimeout(pass, 500),
  )

let needed: Promise<unknown> | undefined
/** The first screen may show before all of it is there. What is still on its way comes before everything that can wait. */
export function firstScreenNeeds<Part>(part: Promise<Part>): Promise<Part> {
  needed = part
  return part
}

/** Passes when the first screen is there and the browser has a moment for what can wait. */
export async function firstScreen(): Promise<void> {
  await router?.isReady()
  await idleMoment()
  if (!needed) return
  await needed.catch(() => {})
  await idleMoment()
}
export const replaceBy = async (to: RouteLocationRaw) => void (await router?.replace(to))

/** The address of a screen. More than one slash before it would make a path from outside lead to another server. */
export const addressOf = (to: RouteLocationRaw) => `/${router?.resolve(to).href.replace(/^[/\\\s]+/, '') ?? ''}`
