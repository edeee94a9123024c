import { ChannelsApi } from '@/api/ChannelsApi'
import type { CloudFile } from '@/models/cloud/files'
import { useCloudStore } from '@/store/cloud'
import { uploading } from '@/store/unsent'

interface Upload {
  files: readonly File[]
  /** the folder */
  parent: string
  /** The members of the group are told. */
  hasPush: boolean
  /** under which its progress is known */
  id: string | number
  signal?: AbortSignal
}

const threeHours = 3 * 60 * 60 * 1000

/** Sends files all together: either all of them arrive, or none. */
export async function uploadFiles(cloudId: number, upload: Upload): Promise<CloudFile[]> {
  const { showProgress } = useCloudStore()
  const form = new FormData()
  for (const file of upload.files) form.append('files[]', file)
  form.append('parent', upload.parent)
  form.append('has_push', String(upload.hasPush))
  const reply = ChannelsApi.postChannelCloudByIdUpload(cloudId, form, {
    signal: upload.signal,
    timeout: threeHours,
    onUploadProgress: ({ loaded, total }) => total && showProgress(upload.id, Math.round((100 * loaded) / total)),
  })
  return (await uploading(reply)).data
}
