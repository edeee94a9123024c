/*
 * Serves stored files by their key, and folders as a zip archive packed for each request. packed
 * collects the files below the folder that the given viewer may see.
 */
import { Hono } from 'hono'
import { clock } from '../clock.ts'
import type { Platform } from '../platform.ts'
import { maySee, pathOf, within, type StoredFile } from '../records/file.ts'
import { refuse, type Sandbox } from '../requests.ts'
import { zip } from '../zip.ts'

/** All that somebody sees in a folder, as one file. */
function packed(platform: Platform, folder: StoredFile, viewer: number) {
  // The extra 1 skips the separator after the folder's path, so names in the archive start inside
  // the folder. A path of 10 characters cuts the first 11.
  const top = pathOf(platform, folder).length + 1
  // Folders themselves are left out, so an empty one doesn't appear in the archive.
  const files = within(platform.files, folder).filter(
    (file) => file.file_type === 'FILE' && maySee(platform, file, viewer),
  )
  return zip(files.map((file) => ({ name: pathOf(platform, file).slice(top), content: file.content })))
}

export default new Hono<Sandbox>().get('/content/:key/:name', (c) => {
  const { platform } = c.var
  const { until, viewer, download } = c.req.query()
  const file = platform.files.find(({ key }) => key === c.req.param('key')) ?? refuse(404, 'Diese Datei gibt es nicht.')
  // An address without 'until' doesn't expire.
  if (until && Number(until) < clock.time()) refuse(410, 'Diese Adresse gilt nicht mehr.')
  const isFolder = file.file_type === 'DIR'
  // what people sent is shown as what it is, and never as a page of the application
  c.header('x-content-type-options', 'nosniff')
  c.header('content-security-policy', 'sandbox')
  c.header('content-type', isFolder ? 'application/zip' : file.type)
  // A folder is always a download. A file opens in the browser unless the query has 'download',
  // even with an empty value.
  const purpose = download === undefined && !isFolder ? 'inline' : 'attachment'
  const name = isFolder ? `${file.name}.zip` : file.name
  // The encoded form carries umlauts and spaces, which a plain filename in a header can't do
  // reliably.
  c.header('content-disposition', `${purpose}; filename*=UTF-8''${encodeURIComponent(name)}`)
  return c.body(isFolder ? packed(platform, file, Number(viewer)) : file.content)
})
