import type { Platform } from '../platform.ts'

export interface Grade {
  id: number
  school_id: number
  /** the school year in which it exists */
  year_id: number
  name: string
}

export const GRADES = '5a 5b 5c 5d 6a 6b 6c 6d 7a 7b 7c 7d 8a 8b 8c 9a 9b 9c 10a 10b 10c 11a 11b 12a 12b'.split(' ')
export const gradeId = (name: string) => GRADES.indexOf(name) + 1

/** Of the Goethe-Schule, numbered from 1 in the running year. */
export const createGrades = (): Grade[] =>
  GRADES.map((name, index) => ({ id: index + 1, school_id: 3, year_id: 2, name }))

/** The classes of a school in a school year, which is the running one when nothing else is said. */
export const gradesOf = ({ grades, schools }: Platform, school_id: number, year?: number): Grade[] => {
  const wanted = year ?? schools.find(({ id }) => id === school_id)?.active_year_id
  return grades.filter((grade) => grade.school_id === school_id && grade.year_id === wanted)
}

export function gradeRecord({ grades }: Platform, id: number | null) {
  const grade = id && grades.find((candidate) => candidate.id === id)
  if (!grade) return null
  const { name, school_id } = grade
  return { id: grade.id, school_id, shortcut: name, name, meta: { displayname: name } }
}
