import { h, type FunctionalComponent } from 'vue'
import { textFor } from '@/core/text/texts'
import KLink from '@/kit/primitives/KLink.vue'

interface Props {
  /** of the texts that belong together */
  path: string
  name: string
  /** of the group at the other end of the move */
  groupName?: string
}

/** A paragraph whose placeholders are texts of their own beside it: links, or pieces that stand out. */
export const MoveText: FunctionalComponent<Props> = ({ path, name, groupName = '' }) => {
  const piece = (placeholder: string) => {
    const text = textFor(`${path}.${placeholder}`, { groupName })
    if (!placeholder.endsWith('_linktext')) return h('strong', text)
    return h(KLink, { href: textFor(`${path}.${placeholder.replace(/text$/, '')}`) }, () => text)
  }
  const parts = textFor(`${path}.${name}`).split(/\{(\w+)\}/)
  return h(
    'p',
    parts.map((part, index) => (index % 2 ? piece(part) : part)),
  )
}
MoveText.props = ['path', 'name', 'groupName']
