import type { SourceDriver } from '@/api/replies/management'

/** What is shown of an identity source, in this order. */
export const sourceFields = [
  'uuid',
  'school_name',
  'client_id',
  'secret',
  'host',
  'updated_at',
  'password',
  'tenant_id',
] as const satisfies (keyof SourceDriver)[]
export type SourceField = (typeof sourceFields)[number]

/** The platform wraps the list once more in some answers. */
export function listOf(data: SourceDriver[] | { data?: SourceDriver[] } | null): SourceDriver[] | undefined {
  const list = Array.isArray(data) ? data : data?.data
  return Array.isArray(list) ? list : undefined
}
