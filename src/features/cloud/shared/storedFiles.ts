import { attempt } from '@/core/http/attempt'
import { waitFor, type Watched } from '@/core/utils/wait'
import { getDetails, type CloudFile } from '@/models/cloud/files'
import { nativeBridge } from '@/native/bridge/nativeBridge'

/** A file of a cloud, or an attachment of the news that `source_id` names. */
export type StoredFile = Pick<CloudFile, 'uuid' | 'cloud_id' | 'id' | 'extension' | 'name'> & { source_id?: number }

/** Addresses of files end soon, so each use asks for new ones. */
const fetchSingleFile = ({ uuid, cloud_id, id, source_id }: StoredFile) => getDetails(uuid, cloud_id, id, source_id)

/** Downloads a file; a PDF opens in a window of its own. */
export const handleDownload = (file: StoredFile, waitKey: Watched) =>
  attempt(() =>
    waitFor(waitKey, async () => {
      const { uri = '', download_uri = '' } = (await fetchSingleFile(file)).meta
      const isPdf = file.extension === 'pdf'
      const href = isPdf ? uri : download_uri
      if (!href) return
      if (await nativeBridge.isPluginShellSupported()) return nativeBridge.openUrlInAppBrowser(href)
      // with a name to save it under, a browser does not open it
      const link = Object.assign(document.createElement('a'), {
        href,
        rel: 'noopener',
        target: isPdf ? '_blank' : '_self',
      })
      if (!isPdf) link.download = file.name ?? ''
      document.body.append(link)
      link.click()
      link.remove()
    }),
  )

/** Shows an image over the page. */
export const handlePhotoSwipeEvent = (file: StoredFile) =>
  attempt(() =>
    waitFor(`list-item-${file.uuid}`, async () => {
      const { uri } = (await fetchSingleFile(file)).meta
      if (uri) await (await import('./openImage')).openImage(uri, file.name ?? '')
    }),
  )
