import { ref, shallowRef } from 'vue'
import type { CallOptions, Reply } from '@/core/http/http'
import { wholeAddress } from '@/core/http/address'
import { path } from '@/core/http/path'
import { isRequestError } from '@/core/http/requestError'
import { settings } from '@/core/settings/settings'
import type { ChosenFile } from '@/kit/files/chosenFile'

/** What the platform finds wrong with a list: a sentence for each line, or one about all of it. */
export type Complaints = readonly string[] | string

/** Large schools take their time. */
export const patient = { timeout: 10_800_000 }

/** An example to fill in, which the browser downloads by itself. */
export const sampleList = (schoolUuid: string, type: 'csv' | 'xls') =>
  wholeAddress(settings.apiUrl, path`/management/schools/${schoolUuid}/csv-samples?type=${type}`)

/** The list as the browser has it, with further fields. */
export function listForm({ origin, name }: Pick<ChosenFile, 'origin' | 'name'>, fields: Record<string, string> = {}) {
  const form = new FormData()
  form.append('csv_file', origin, name)
  for (const [field, value] of Object.entries(fields)) form.append(field, value)
  return form
}

function complaintsIn(failure: unknown): Complaints | undefined {
  if (!isRequestError<{ status?: string; meta?: { errors?: Complaints[] } } | null>(failure)) return undefined
  const { status, meta } = failure.response?.data ?? {}
  const [first] = status === 'ERROR' && Array.isArray(meta?.errors) ? meta.errors : []
  return first?.length ? first : undefined
}

/** A list of a school's people that somebody chose, and what the platform says to it. `FileUploadValidation` draws it. */
export function useUserList() {
  const file = shallowRef<ChosenFile>()
  const complaints = ref<Complaints>([])

  /** Of several files, the first one counts. */
  function choose([first]: readonly ChosenFile[]) {
    complaints.value = []
    file.value = first
  }

  /**
   * Sends the list, with further fields of the form. What the platform complains about shows below the file, and the
   * answer is missing then; any other failure is the caller's. What takes several requests names its list, since another
   * one may be chosen meanwhile.
   */
  async function send<Answer>(
    request: (form: FormData, options: CallOptions) => Promise<Reply<Answer>>,
    fields: Record<string, string> = {},
    list = file.value,
  ): Promise<Reply<Answer> | undefined> {
    if (!list) return undefined
    complaints.value = []
    try {
      return await request(listForm(list, fields), { ...patient, showMessages: false })
    } catch (failure) {
      const found = complaintsIn(failure)
      if (!found) throw failure
      if (file.value === list) complaints.value = found
      return undefined
    }
  }

  return { file, complaints, choose, remove: () => choose([]), send }
}
