import type { Person } from '@/api/replies/people'

interface Version {
  updated_at: string
  message: string
  user?: Person | null
  edited_by?: Person | null
  deleted_at?: string | null
}

/** Of what a history has. Several may have been written in the same second: the platform names the latest first. */
export const newestOf = <Any extends Pick<Version, 'updated_at'>>(versions: readonly Any[]): Any =>
  versions.reduce((newest, version) => (version.updated_at > newest.updated_at ? version : newest))

/** A record of the class book as `saveChange` asks for it, with who wrote what stands there. */
export async function readPresent<Any extends Version, Data>(
  history: () => Promise<{ data: Any[] }>,
  changeable: (version: Any) => Data,
) {
  const version = newestOf((await history()).data)
  if (version.deleted_at) return undefined
  const by = (version.edited_by ?? version.user)?.meta?.displayname
  return { data: changeable(version), by, text: version.message }
}
