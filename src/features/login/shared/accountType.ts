/** Texts differ for these. */
export type AccountType = 'PARENT' | 'STUDENT' | 'TEACHER'
/**
 * Any other type, and also null or none, counts as a teacher.
 */
export const accountType = ({ type }: { type?: string | null }): AccountType =>
  type === 'PARENT' || type === 'STUDENT' ? type : 'TEACHER'
