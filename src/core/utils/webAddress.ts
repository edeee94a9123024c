/** What comes from outside is opened only as a page of the web: other addresses can run a script with our rights. */
export const webAddress = '^https?://'

export const isWebAddress = (address: string) => new RegExp(webAddress, 'i').test(address) && URL.canParse(address)

/** Queries hold tokens, and what people searched for. */
export const withoutQuery = (address: string) => address.replace(/[?#].*/, '')
