import { textsOf } from '@/core/text/texts'
import type { Relation } from '../registration/wizard'

const { t } = textsOf('register.children.options')

/** What a parent can be to a child. */
export const relationsOf = (sex: string): Relation[] =>
  (['MOTHER', 'FATHER', 'OTHER'] as const)
    .filter((value) => value !== { f: 'FATHER', m: 'MOTHER' }[sex])
    .map((value) => ({ value, label: t(value), sex }))
