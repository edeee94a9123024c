/** A code of an outside portal. The device knows neither its key nor the code itself. */
export interface StoredCode {
  uuid: string
  name: string
}

const key = 'codes_2fa'
const formerKey = '2FA_UUID'

const isStored = (entry: unknown): entry is StoredCode =>
  typeof entry === 'object' && entry !== null && 'uuid' in entry && typeof entry.uuid === 'string'

export function readCodes(): StoredCode[] {
  try {
    const entries: unknown = JSON.parse(localStorage.getItem(key) ?? '[]')
    return Array.isArray(entries) ? entries.filter(isStored).map(({ uuid, name }) => ({ uuid, name: name ?? '' })) : []
  } catch {
    return []
  }
}

/** Fails where the browser has no room: a code that is not kept is lost for good. */
export const writeCodes = (codes: readonly StoredCode[]) =>
  localStorage.setItem(key, JSON.stringify(codes.map(({ uuid, name }) => ({ uuid, name }))))

export const addCode = (code: StoredCode) => writeCodes([...readCodes(), code])

/** An older version kept a single code. */
export function takeFormerCode(name: string): void {
  const uuid = localStorage.getItem(formerKey)
  if (!uuid) return
  addCode({ uuid, name })
  localStorage.removeItem(formerKey)
}
