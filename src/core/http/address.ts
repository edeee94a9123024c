type Pair = [name: string, value: string]

function pairs(name: string, value: unknown): Pair[] {
  if (value === null || value === undefined) return []
  if (value instanceof Date) return [[name, value.toISOString()]]
  if (typeof value !== 'object') return [[name, String(value as string | number | boolean)]]
  return Object.entries(value).flatMap(([key, item]: [string, unknown]) =>
    pairs(`${name}[${Array.isArray(value) && Object(item) !== item ? '' : key}]`, item),
  )
}

/** As the platform reads them: `ids[]=1&changes[0][name]=7b`. What has no value stays away. */
const queryOf = (params: object) =>
  new URLSearchParams(Object.entries(params).flatMap(([name, value]) => pairs(name, value))).toString()

/** Where a request goes. A path belongs to the server at `base`, whole addresses stay as they are. */
export function wholeAddress(base: string, url: string, params: object = {}): string {
  const address = /^[a-z][a-z\d+.-]*:\/\//i.test(url) ? url : `${base.replace(/\/+$/, '')}/${url.replace(/^\/+/, '')}`
  const query = queryOf(params)
  return query ? `${address}${address.includes('?') ? '&' : '?'}${query}` : address
}
