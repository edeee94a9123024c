/** What comes from outside is opened only as a page of the web: other addresses can run a script with our rights. */
export const webAddress = '^https?://'

/** As `URL.parse`, which Safari has from 18 on (and `URL.canParse` from 17). */
export function parsedAddress(address: string, base?: string): URL | undefined {
  try {
    return new URL(address, base)
  } catch {
    // it is none
  }
}

export const isWebAddress = (address: string) => new RegExp(webAddress, 'i').test(address) && !!parsedAddress(address)

/** The whole address of a page. Whatever is no page leads to the start. */
export function pageAddress(address: string): URL {
  const page = parsedAddress(address, location.href)
  return page && isWebAddress(page.href) ? page : new URL('/', location.href)
}

/** Queries hold tokens, and what people searched for. */
export const withoutQuery = (address: string) => address.replace(/[?#].*/, '')
