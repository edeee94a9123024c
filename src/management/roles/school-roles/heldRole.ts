import type { SchoolRole } from '@/api/replies/management'

/** A role as the page holds it and sends it back: with the keys of its permissions. */
export type HeldRole = SchoolRole & { permissions: string[] }

/** Of its author only the name matters. What he may do himself would only travel along. */
export const processRole = (role: SchoolRole): HeldRole => ({
  ...role,
  permissions: role.permissions.map((permission) => (typeof permission === 'string' ? permission : permission.key)),
  user: { ...role.user, school: null, can: null, properties: null, roles: null },
})
