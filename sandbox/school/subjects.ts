/** What is taught: hours a week in each class, how many teach it, where, and its colour. */
export const SUBJECTS = [
  { name: 'Deutsch', shortcut: 'D', hours: 4, teachers: 5, room: null, color: 'red' },
  { name: 'Mathematik', shortcut: 'M', hours: 4, teachers: 5, room: null, color: 'blue' },
  { name: 'Englisch', shortcut: 'E', hours: 4, teachers: 5, room: null, color: 'orange' },
  { name: 'Sport', shortcut: 'SP', hours: 3, teachers: 4, room: 'Turnhalle', color: 'green' },
  { name: 'Biologie', shortcut: 'BIO', hours: 2, teachers: 3, room: 'Bio 1', color: 'teal' },
  { name: 'Physik', shortcut: 'PH', hours: 2, teachers: 3, room: 'Physik 1', color: 'indigo' },
  { name: 'Geschichte', shortcut: 'GE', hours: 2, teachers: 3, room: null, color: 'brown' },
  { name: 'Erdkunde', shortcut: 'EK', hours: 2, teachers: 3, room: null, color: 'yellow' },
  { name: 'Kunst', shortcut: 'KU', hours: 2, teachers: 3, room: 'Kunst 1', color: 'pink' },
  { name: 'Musik', shortcut: 'MU', hours: 2, teachers: 3, room: 'Musik 1', color: 'purple' },
  { name: 'Religion', shortcut: 'REL', hours: 2, teachers: 4, room: null, color: 'violet' },
] as const

/** The subject of the teacher with a number. Anna is the first and teaches German. */
export function subjectOf(teacher: number) {
  let last = 0
  return SUBJECTS.find(({ teachers }) => teacher < (last += teachers)) ?? SUBJECTS[0]
}
