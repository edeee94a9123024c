/**
 * When a homework is due, by the clock of the school. Midnight there is another day abroad, and nobody would find the
 * homework under the right one.
 */
export const dueTime = (expires_at: string): string => expires_at.replace(/[+-]\d\d:?\d\d$/, '')
