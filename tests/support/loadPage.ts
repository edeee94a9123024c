/** The addresses that the application has opened afresh, which no test page can do. */
export const loaded: string[] = []

export const loadPage = (address: string) => void loaded.push(address)
