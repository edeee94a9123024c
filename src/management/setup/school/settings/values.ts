/** Servers send switches as "true" and "false", some as numbers. What a school has not heard of is off. */
export function isOn(value: unknown): boolean {
  const text = String((value ?? '') as string).toLowerCase()
  return text === 'true' || Boolean(Number(text))
}

export const menuTypes = ['chat', 'no-timetable', 'zovarur-lite', 'classbook-only'] as const
