import { textFor } from '@/core/text/texts'
import { schoolProperties } from '@/models/people/schoolProperties'

export type Switch = (typeof schoolProperties)[number]

/** Its texts are found by its key, without the dots. */
export const textOf = ({ key }: Switch, part: 'title' | 'description') =>
  textFor(`management.edit_school_properties.items.${key.replaceAll('.', '_')}.${part}`, {}, '')

const categories = [...new Set(schoolProperties.map(({ category }) => category))]

/** Staff may look for a pattern too, such as "chat|news". Most of what is typed is none. */
function patternOf(search: string): RegExp | undefined {
  try {
    return new RegExp(search, 'i')
  } catch {
    return undefined
  }
}

/** The switches by category: all, or those whose title holds some words. */
export function switchesWith(search = '') {
  const wanted = search.trim().toLowerCase()
  const pattern = patternOf(search.trim())
  const matching = schoolProperties.filter((item) => {
    const title = textOf(item, 'title')
    return title.toLowerCase().includes(wanted) || pattern?.test(title)
  })
  return categories
    .map((category) => ({ category, switches: matching.filter((item) => item.category === category) }))
    .filter(({ switches }) => switches.length)
}
