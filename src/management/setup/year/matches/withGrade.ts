/** Two people of one name are told apart by their classes. */
export const withGrade = (name: string | undefined, grade: { shortcut: string } | null | undefined) =>
  grade ? `${name}, ${grade.shortcut}` : name
