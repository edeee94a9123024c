import { useRouter, type RouteLocationRaw } from 'vue-router'

/** One step back. Who opened the page by its address has nothing behind him, and gets to another page. */
export function useWayBack(otherwise: RouteLocationRaw = { name: 'login-start' }) {
  const router = useRouter()
  return () => (router.options.history.state['back'] ? router.back() : void router.push(otherwise))
}
