import type { Registration } from '@/api/RegistrationApi'

/** Who only checks a name needs no password. */
export const withoutPassword = ({ password: _, ...user }: Registration): Registration => user
