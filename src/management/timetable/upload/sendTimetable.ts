import { TimetableApi } from '@/api/TimetableApi'
import { isRequestError } from '@/core/http/requestError'
import { settings } from '@/core/settings/settings'
import { useTimetableStore } from '@/store/timetable'

const id = 'timetable-web-upload'
const tenMinutes = 10 * 60 * 1000

/** In percent, while files are on their way. */
export const uploadProgress = () => useTimetableStore().uploadProgress[id]?.progress

/**
 * Sends the files of a timetable program to the timetable service. It takes the user's own sign-in; where it refuses that, it
 * gets the token that it has given itself.
 */
export async function sendTimetable(system: string, body: FormData, token?: string): Promise<void> {
  const { showProgress, endUpload } = useTimetableStore()
  const query = settings.synchronizedTimetableUpload ? 'sync=true' : ''
  const upload = (headers = {}) =>
    TimetableApi.postTimetableUploadEnv(system, query, body, {
      headers,
      withCredentials: false,
      timeout: tenMinutes,
      showMessages: false,
      onUploadProgress: ({ loaded, total }) =>
        total && showProgress({ id, progress: Math.round((100 * loaded) / total) }),
    })
  try {
    await upload().catch((failure: unknown) => {
      const isRefused = isRequestError(failure) && [401, 403].includes(failure.response?.status ?? 0)
      if (!isRefused || !token) throw failure
      return upload({ Authorization: token })
    })
  } finally {
    endUpload(id)
  }
}
