import type { Platform } from './platform.ts'

/**
 * What a part of the platform keeps: `const linksOf = state(() => ({ links: [] as SchoolLink[] }))`, then
 * `linksOf(platform).links`. It is made when somebody first asks, and anew after a reset.
 */
export function state<State extends object>(create: (platform: Platform) => State): (platform: Platform) => State {
  const kept = new WeakMap<object, State>()
  return (platform) => {
    const existing = kept.get(platform.life)
    if (existing) return existing
    const fresh = create(platform)
    kept.set(platform.life, fresh)
    return fresh
  }
}
