/** The languages that can be chosen, with what devices call them. */
export const localeGroups = {
  de: ['de', 'de-de', 'de-ch', 'de-at', 'de-lu', 'de-li'],
  en: [
    ...['en', 'en-us', 'en-eg', 'en-au', 'en-gb', 'en-ca', 'en-nz'],
    ...['en-ie', 'en-za', 'en-jm', 'en-bz', 'en-tt'],
  ],
  es: [...['es-pe', 'es_pe', 'es', 'es-es', 'es-ar', 'es-bo', 'es-cl'], ...['es-co', 'es-cr', 'es-gt', 'es-mx']],
  tr: ['tr', 'tr-tr'],
  uk: ['uk', 'uk-uk', 'uk-ua'],
  fr: ['fr', 'fr-fr'],
  it: ['it', 'it-it'],
} satisfies Record<string, readonly string[]>

export type Language = keyof typeof localeGroups
export const languages = Object.keys(localeGroups) as Language[]

/** Nobody whose language it is has read the texts yet: they are offered as "Beta". */
export const unread: readonly Language[] = ['tr', 'uk']

export const defaultLocale = 'de'

/** The first of these tags that stands for a language of ours, and that language; German if there is none. */
export function resolveLocale(tags: readonly string[]): { locale: string; origin: string } {
  const known = Object.values(localeGroups).flat()
  const locale = tags.find((tag) => known.includes(tag.toLowerCase())) ?? defaultLocale
  return { locale, origin: locale.toLowerCase().split(/[ \-_|]/)[0]! }
}
