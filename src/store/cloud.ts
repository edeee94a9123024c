import { defineStore } from 'pinia'
import { shallowRef } from 'vue'

/** How the uploads to clouds go on. */
export const useCloudStore = defineStore('cloud', () => {
  /** in percent, by the id of the upload */
  const uploadProgress = shallowRef<Readonly<Record<string, number>>>({})

  const showProgress = (id: string | number, progress: number) =>
    void (uploadProgress.value = { ...uploadProgress.value, [id]: progress })

  return { uploadProgress, showProgress }
})
