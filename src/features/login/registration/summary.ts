/*
 * Gathers what somebody has entered into rows for the confirmation, each with the step where it
 * can be changed. Ids are turned into the short names of classes and signs, and whatever is empty
 * or unknown gets no row.
 */
import type { Registration } from '@/api/RegistrationApi'
import type { Key } from '@/core/text/keys'
import type { Catalogue } from '../../../../locales/catalogue'
import type { useRegistrationStore } from '@/store/registration'

export interface SummaryRow {
  title: Key
  value: string
  /** the step where it can be changed */
  edit: string
}

interface Entered {
  user: Registration
  teacherGrades: readonly number[]
  teacherCoGrades: readonly number[]
}

type Choices = Pick<ReturnType<typeof useRegistrationStore>, 'grades' | 'shortcuts' | 'steps'>

/** The chosen classes that the school has. */
export const gradesOf = ({ grades }: Pick<Choices, 'grades'>, ids: readonly number[]) =>
  ids.flatMap((id) => grades.find((grade) => Number(grade.id) === id) ?? [])

/** What somebody has entered, for a last look. */
export function summaryOf({ user, teacherGrades, teacherCoGrades }: Entered, choices: Choices): SummaryRow[] {
  const { grades, shortcuts, steps } = choices
  // Keeps the order of the ids: 5, 4, 99 becomes "7b, 7a" if no class has the id 99.
  const names = (ids: readonly number[]) =>
    gradesOf(choices, ids)
      .map(({ shortcut }) => shortcut)
      .join(', ')
  // A sign may be set although its step is not among those of this user; it is then left out.
  const sign = steps.includes('shortcuts') && shortcuts.available?.find(({ id }) => id === user.shortcut_id)
  const grade = grades.find(({ id }) => id === user.grade_id)
  const rows: [keyof Catalogue['register']['confirmation']['list'], string | null | undefined | false, string][] = [
    ['name', user.firstname && user.lastname && `${user.firstname} ${user.lastname}`, 'credentials'],
    ['title', user.title, 'credentials'],
    ['email', user.email, 'email'],
    ['username', user.username, 'username'],
    ['shortcut', sign && sign.shortcut, 'shortcuts'],
    ['grade', grade?.shortcut, 'grade'],
    ['teachingGrades', names(teacherGrades), 'teaching'],
    ['teachingCoGrades', names(teacherCoGrades), 'teaching'],
  ]
  // An empty list disappears in `flatMap`, so falsy values, such as the joined text of no classes,
  // leave no row.
  return rows.flatMap(([name, value, edit]) =>
    value ? { title: `register.confirmation.list.${name}`, value, edit: `register-${edit}` } : [],
  )
}
