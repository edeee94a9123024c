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

type Upload<Answer> = (form: FormData, options: CallOptions) => Promise<Reply<Answer>>

/** An example to fill in, which the browser downloads by itself. */
export const sampleList = (schoolUuid: string, type: 'csv' | 'xls') =>
  wholeAddress(settings.apiUrl, path`/management/schools/${schoolUuid}/csv-samples?type=${type}`)

/** Sends a list as the browser has it, with further fields. What the platform says to it shows, unless the caller does that. */
export function sendList<Answer>(
  request: Upload<Answer>,
  { origin, name }: ChosenFile,
  { fields = {}, showMessages = true }: { fields?: Record<string, string>; showMessages?: boolean } = {},
): Promise<Reply<Answer>> {
  const form = new FormData()
  form.append('csv_file', origin, name)
  for (const [field, value] of Object.entries(fields)) form.append(field, value)
  return request(form, { ...patient, showMessages })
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
    request: Upload<Answer>,
    fields: Record<string, string> = {},
    list = file.value,
  ): Promise<Reply<Answer> | undefined> {
    if (!list) return undefined
    complaints.value = []
    try {
      return await sendList(request, list, { fields, showMessages: false })
    } catch (failure) {
      const found = complaintsIn(failure)
      if (!found) throw failure
      if (file.value === list) complaints.value = found
      return undefined
    }
  }

  return { file, complaints, choose, remove: () => choose([]), send }
}
