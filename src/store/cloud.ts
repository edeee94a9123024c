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

/** What the cloud's screens hand to one another, and how uploads go on. */
export const useCloudStore = defineStore('cloud', () => {
  const urlParams = shallowRef<UrlParams>({ id: null, parent_id: null, channel_selection: null })
  /** in percent, by the id of the upload */
  const uploadProgress = shallowRef<Readonly<Record<string, number>>>({})
  const onPage = shallowRef<boolean | null>(null)
  const upload = shallowRef<Upload>({})

  const showProgress = (id: string | number, progress: number) =>
    void (uploadProgress.value = { ...uploadProgress.value, [id]: progress })

  return { urlParams, uploadProgress, onPage, upload, showProgress }
})
