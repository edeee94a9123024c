/*
 * Orders the changes that a new timetable would bring, those in conflict first, and words a title
 * for each kind with its number.
 */
import type { KindOfChanges } from '@/api/replies/periods'
import { textsOf } from '@/core/text/texts'

/** What changes the past comes first, and at first nothing else shows. */
export function shownChanges(changes: readonly KindOfChanges[], all: boolean): KindOfChanges[] {
  const conflicts = changes.filter(({ conflicting }) => conflicting)
  const others = changes.filter(({ conflicting }) => !conflicting)
  // Reversing puts conflicts first but also turns each group round: others a, b and conflicts c, d
  // become d, c, b, a.
  return all ? [...others, ...conflicts].reverse() : conflicts
}

const kinds = [
  ...(['bookable', 'course', 'grade', 'holiday', 'hour', 'lesson'] as const),
  ...(['pattern', 'subject', 'substitution', 'teacher'] as const),
]
const { tc } = textsOf('management.periods.modals.changes.entities')

/** "34 Unterrichtsstunden verändert" */
export function titleOfChanges({ type, total }: Pick<KindOfChanges, 'type' | 'total'>): string {
  const kind = kinds.find((known) => known === type)
  // A kind without a text of its own shows its raw name after the number.
  return kind ? tc(kind, total, { number: total }) : `${total} ${type}`
}
