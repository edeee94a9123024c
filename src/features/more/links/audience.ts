import { t, textFor } from '@/core/text/texts'

/** Who sees a link, in words. None of the groups means everybody, and so do all three. */
export function audienceOf(filters: readonly string[] | null | undefined): string {
  if (!filters?.length || filters.length === 3) return t('more.links.no_type')
  const types = filters.map((group) => textFor(`more.links.types.${group}`, undefined, group))
  return t('more.links.specific_types', { types: types.join(t('more.links.specific_types_seperator')) })
}
