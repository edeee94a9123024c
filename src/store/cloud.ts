import { defineStore } from 'pinia'
import { shallowRef } from 'vue'

interface UrlParams {
  /** the cloud */
  id: number | null
  /** the folder */
  parent_id: string | null
  /** The page must ask for the channel first. */
  channel_selection: boolean | null
}

interface Upload {
  files?: readonly object[] | null
  folder_name?: string | null
  path?: string | null
}

const put =
  <Value>(target: { value: Value }) =>
  (value: Value) =>
    void (target.value = value)

/** What the cloud's screens hand to one another, and how uploads go on. */
export const useCloudStore = defineStore('cloud', () => {
  const urlParams = shallowRef<UrlParams>({ id: null, parent_id: null, channel_selection: null })
  /** in percent, by the id of the upload */
  const uploadProgress = shallowRef<Readonly<Record<string, number>>>({})
  const onPage = shallowRef<boolean | null>(null)
  const upload = shallowRef<Upload>({ files: null, folder_name: null, path: null })

  return {
    urlParams,
    uploadProgress,
    onPage,
    upload,
    SET_UPLOAD: put(upload),
    SET_URL_PARAMS: put(urlParams),
    SET_PAGE: put(onPage),
    SET_STORE_NULL: () => put(upload)({}),
    SET_FILE_UPLOAD_PROGRESS: ({ id, progress }: { id: string | number; progress: number }) =>
      put(uploadProgress)({ ...uploadProgress.value, [id]: progress }),
  }
})
