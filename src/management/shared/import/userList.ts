import { ref, shallowRef } from 'vue'
import type { CallOptions, Reply } from '@/core/http/http'
import { isRequestError } from '@/core/http/requestError'
import { settings } from '@/core/settings/settings'
import type { ChosenFile } from '@/kit/files/chosenFile'

/** What the platform finds wrong with a list: a sentence for each line, or one about all of it. */
export type Complaints = readonly string[] | string

/** Large schools take their time. */
const threeHours = 10_800_000

/** An example to fill in, which the browser downloads by itself. */
export const sampleList = (schoolUuid: string, type: 'csv' | 'xls') =>
  `${settings.apiUrl}/management/schools/${encodeURIComponent(schoolUuid)}/csv-samples?type=${type}`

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
   * Sends the list as the browser has it, with further fields of the form. What the platform complains about shows below
   * the file, and the answer is missing then; any other failure is the caller's.
   */
  async function send<Answer>(
    request: (form: FormData, options: CallOptions) => Promise<Reply<Answer>>,
    fields: Record<string, string> = {},
  ): Promise<Reply<Answer> | undefined> {
    const sent = file.value
    if (!sent) return undefined
    complaints.value = []
    const form = new FormData()
    form.append('csv_file', sent.origin, sent.name)
    for (const [name, value] of Object.entries(fields)) form.append(name, value)
    try {
      return await request(form, { timeout: threeHours, showMessages: false })
    } catch (failure) {
      const found = complaintsIn(failure)
      if (!found) throw failure
      // another file may stand there by now
      if (file.value === sent) complaints.value = found
      return undefined
    }
  }

  return { file, complaints, choose, remove: () => choose([]), send }
}
