/** Servers send switches as "true" and "false", some as numbers, and one as an address. What a school lacks is off. */
export function isOn(value: unknown): boolean {
  const text = String((value ?? '') as string).toLowerCase()
  return !['', 'false', 'null'].includes(text) && Number(text) !== 0
}

export const menuTypes = ['chat', 'no-timetable', 'zovarur-lite', 'classbook-only'] as const
