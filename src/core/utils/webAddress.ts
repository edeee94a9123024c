/** What comes from outside is opened only as a page of the web: other addresses can run a script with our rights. */
export const webAddress = '^https?://'

export const isWebAddress = (address: string) => new RegExp(webAddress, 'i').test(address) && URL.canParse(address)

/** The whole address of a page. Whatever is no page leads to the start. */
export function pageAddress(address: string): URL {
  const page = URL.canParse(address, location.href) ? new URL(address, location.href) : undefined
  return page && isWebAddress(page.href) ? page : new URL('/', location.href)
}

/** Queries hold tokens, and what people searched for. */
export const withoutQuery = (address: string) => address.replace(/[?#].*/, '')
