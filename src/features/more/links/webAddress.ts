/** Links open in the browsers of the whole school, so only pages of the web will do. */
export const webAddress = '^https?://'

export const isWebAddress = (address: string) => new RegExp(webAddress, 'i').test(address) && URL.canParse(address)
