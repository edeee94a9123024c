import type { SchoolYearDetails } from '@/api/replies/people'

/** A school year by its name and key. Most names say already which year it is. */
export function yearName({ key, meta }: Pick<SchoolYearDetails, 'key' | 'meta'>): string {
  const name = meta.displayname ?? meta.shortname ?? ''
  return name.includes(key.slice(0, 4)) ? name : `${name} ${key}`.trim()
}
