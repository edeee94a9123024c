/*
 * Turns the children of a registering parent into rows for display, looking up each class by its
 * id among the given ones.
 */
import type { GradeReply } from '@/api/replies/timetable'
import { textsOf } from '@/core/text/texts'
import type { Child } from './wizard'

const { t } = textsOf('register.confirmation.child_description')

/** Each child with its class and what the parent is to it. */
export const childRows = (children: readonly Child[], grades: readonly GradeReply[]) =>
  children.map(({ id = 0, firstname, lastname, grade_id, family_relation }) => {
    const relation = family_relation ? ` · ${t('you_are')} ${family_relation.label}` : ''
    // An id that is missing from `grades` leaves just the word for class; `trim` removes the
    // trailing spaces.
    const grade = grade_id
      ? `${t('grade')} ${grades.find((each) => each.id === grade_id)?.shortcut ?? ''}`
      : t('no_grade')
    return { id, name: `${firstname} ${lastname}`, description: `${grade} ${relation}`.trim() }
  })
