import { attempt } from '@/core/http/attempt'
import { tellOnce } from '@/core/notices/tellOnce'
import { t } from '@/core/text/texts'
import { waitFor, type Watched } from '@/core/utils/wait'
import { getDetails, type CloudFile } from '@/models/cloud/files'
import { nativeBridge } from '@/native/bridge/nativeBridge'

/** A file of a cloud, or an attachment of the news that `source_id` names. */
export type StoredFile = Pick<CloudFile, 'uuid' | 'cloud_id' | 'id' | 'extension' | 'name'> & { source_id?: number }
type Fresh = Awaited<ReturnType<typeof getDetails>>

/** Addresses of files end soon, so each use asks for new ones. */
const fetchSingleFile = ({ uuid, cloud_id, id, source_id }: StoredFile) => getDetails(uuid, cloud_id, id, source_id)

/** Presses a link that nobody sees. */
export function pressLink(link: Partial<HTMLAnchorElement>): void {
  const element = Object.assign(document.createElement('a'), { rel: 'noopener', ...link })
  document.body.append(element)
  element.click()
  element.remove()
}

/** Saves what lies at a fresh address. */
export async function saveFile(href: string, name: string | null): Promise<void> {
  if (await nativeBridge.isPluginShellSupported()) return nativeBridge.openUrlInAppBrowser(href)
  pressLink({ href, target: '_self', download: name ?? '' })
}

/** A window that waits for its address: browsers block one that opens long after the press. */
function openWindow(): Window | null {
  const opened = window.open('', '_blank')
  // what somebody uploaded must not reach this page
  if (opened) opened.opener = null
  return opened
}

/** Opens a PDF whose address the platform has yet to tell, if it has one. */
export async function showPdf(address: () => Promise<string | undefined>): Promise<void> {
  if (await nativeBridge.isPluginShellSupported()) {
    const href = await address()
    return href ? nativeBridge.openUrlInAppBrowser(href) : undefined
  }
  const opened = openWindow()
  const href = await address().catch((failure: unknown) => {
    opened?.close()
    throw failure
  })
  if (!href) opened?.close()
  else if (opened) opened.location.replace(href)
  else pressLink({ href, target: '_blank' })
}

/** Downloads a file; a PDF opens in a window of its own. `mayOpen` sees the present record first. */
export const handleDownload = (file: StoredFile, waitKey: Watched, mayOpen: (fresh: Fresh) => boolean = () => true) =>
  attempt(() =>
    waitFor(waitKey, async () => {
      const isPdf = file.extension === 'pdf'
      const address = async () => {
        const fresh = await fetchSingleFile(file)
        if (!mayOpen(fresh)) return undefined
        const href = isPdf ? fresh.meta.uri : fresh.meta.download_uri
        if (!href) tellOnce(t('ui.file_gone'))
        return href
      }
      if (isPdf) return showPdf(address)
      const href = await address()
      if (href) await saveFile(href, file.name)
    }),
  )

/** Shows an image over the page. */
export const handleLightboxOpening = (file: StoredFile) =>
  attempt(() =>
    waitFor(`list-item-${file.uuid}`, async () => {
      const { uri } = (await fetchSingleFile(file)).meta
      if (uri) await (await import('./openImage')).openImage(uri, file.name ?? '')
      else tellOnce(t('ui.file_gone'))
    }),
  )
