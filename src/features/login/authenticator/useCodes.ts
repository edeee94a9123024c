/*
 * Shows the one-time codes of the entries kept on this device and renews them while the scope
 * lives. The stored uuids go to the service, and the totp values in its reply are joined to the
 * names from storage. Storage is the lasting record and codes the view of it, so renaming, sorting
 * and removing change both. A round that succeeds sets the timer for the next; one that fails sets
 * hasError and leaves the polling at rest until updateCodes is called again.
 */
import { onScopeDispose, ref } from 'vue'
import { AuthenticatorApi } from '@/api/AuthenticatorApi'
import { attempt } from '@/core/http/attempt'
import { t } from '@/core/text/texts'
import { readCodes, takeFormerCode, writeCodes, type StoredCode } from './storedCodes'

export interface ShownCode extends StoredCode {
  totp: string
}

const pollTime = 10_000

/** The present codes, asked for again and again while the screen shows. */
export function useCodes() {
  const codes = ref<ShownCode[]>([])
  const hasError = ref(false)
  const isLoading = ref(false)
  let timer: ReturnType<typeof setTimeout>
  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
    clearTimeout(timer)
  })

  async function updateCodes() {
    clearTimeout(timer)
    hasError.value = false
    const stored = readCodes()
    // With nothing stored no request is sent and no timer is set, so the polling ends here.
    if (!stored.length) return void (codes.value = [])
    isLoading.value = true
    await fetchCodes(stored)
    isLoading.value = false
  }

  async function fetchCodes(asked: StoredCode[]) {
    try {
      const reply = await AuthenticatorApi.postAuthCodes(asked.map(({ uuid }) => ({ uuid })))
      const { data, errors } = reply as typeof reply & { errors?: { uuid: string }[] }
      if (isLeft) return
      if (!Array.isArray(data) && !errors?.length) throw new Error('No codes in the reply')
      // a code is lost for good with its uuid, so that only the service's own word removes one
      const unknown = new Set(errors?.map(({ uuid }) => uuid))
      if (unknown.size) writeCodes(readCodes().filter(({ uuid }) => !unknown.has(uuid)))
      // somebody may have sorted or removed them meanwhile
      const present = new Map(data?.map(({ uuid, totp }) => [uuid, String(totp)]))
      // Order and names come from storage, not from the reply. With a, b and c stored and values
      // for c and a, the list shows a, then c; b stays stored.
      codes.value = readCodes().flatMap((code) => {
        const totp = present.get(code.uuid)
        return totp === undefined ? [] : { ...code, totp }
      })
      timer = setTimeout(() => void updateCodes(), pollTime)
    } catch {
      if (!isLeft) hasError.value = true
    }
  }

  function updateCodeName(uuid: string, name: string) {
    codes.value = codes.value.map((code) => (code.uuid === uuid ? { ...code, name } : code))
    writeCodes(readCodes().map((code) => (code.uuid === uuid ? { ...code, name } : code)))
  }

  /** What is stored without being shown keeps its place at the end. */
  function reorder(next: ShownCode[]) {
    codes.value = next
    const shown = new Set(next.map(({ uuid }) => uuid))
    writeCodes([...next, ...readCodes().filter(({ uuid }) => !shown.has(uuid))])
  }

  async function remove(uuid: string) {
    const isRemoved = await attempt(() => AuthenticatorApi.deleteCode(uuid))
    if (!isRemoved) return
    writeCodes(readCodes().filter((code) => code.uuid !== uuid))
    codes.value = codes.value.filter((code) => code.uuid !== uuid)
    if (!codes.value.length) clearTimeout(timer)
  }

  // The former code has to move first: updateCodes reads the storage at once, and the first
  // request would go out without it.
  takeFormerCode(t('authenticator.totp_list_item.placeholder'))
  void updateCodes()
  return { codes, hasError, isLoading, updateCodes, updateCodeName, reorder, remove }
}
