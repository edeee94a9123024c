/// <reference lib="webworker" />
import { registerRoute } from 'workbox-routing'
import { CacheFirst } from 'workbox-strategies'

declare const self: ServiceWorkerGlobalScope

const cacheName = 'languages'
const always = ['de', 'en']

/** The language whose texts are at an address. */
const languageOf = (url: string) => /\/assets\/texts-([a-z_]+)-/.exec(url)?.[1]

/** Whether every phone keeps a file. The texts of most languages are for those who read them. */
export const isForAll = ({ url }: { url: string }) => always.includes(languageOf(url) ?? 'de')

/** Keeps the texts of the languages that are in use here. A new version brings theirs along, and drops the former ones. */
export function keepLanguages(files: { url: string }[]): void {
  const offered = files.filter((file) => !isForAll(file)).map(({ url }) => url)

  registerRoute(({ url }) => offered.includes(url.pathname), new CacheFirst({ cacheName }))

  async function fetchNew(): Promise<void> {
    const cache = await caches.open(cacheName)
    const inUse = new Set((await cache.keys()).map(({ url }) => languageOf(url)))
    await cache.addAll(offered.filter((url) => inUse.has(languageOf(url))))
  }
  async function dropFormer(): Promise<void> {
    const cache = await caches.open(cacheName)
    const former = (await cache.keys()).filter(({ url }) => !offered.includes(new URL(url).pathname))
    await Promise.all(former.map((request) => cache.delete(request)))
  }
  self.addEventListener('install', (event) => event.waitUntil(fetchNew()))
  self.addEventListener('activate', (event) => event.waitUntil(dropFormer()))
}
