import { pageAddress } from '@/core/utils/webAddress'

/** Opens an address afresh: nothing that this page knows gets there. */
export function loadPage(address: string, { replace = false } = {}): void {
  const { href, hash } = pageAddress(address)
  const isSamePage = href.replace(hash, '') === location.href.replace(location.hash, '')
  if (isSamePage && hash) {
    // going to another place on a page does not load it
    history.replaceState(history.state, '', href)
    location.reload()
  } else if (replace) location.replace(href)
  else location.assign(href)
}
