import { ChannelsApi } from '@/api/ChannelsApi'
import { usePagedList } from '@/kit/lists/usePagedList'
import { files, type CloudFile } from '@/models/cloud/files'

const pageSize = 12

export interface ListedFolder {
  cloudId: number
  /** none for the top of the cloud */
  uuid?: string
  path: string
}

interface Wishes {
  by?: string
  dir?: string
  /** "DIR" for folders alone */
  type?: string
}

/** What lies in a folder, page by page. */
export function useFileList(of: () => ListedFolder, wishes: () => Wishes = () => ({})) {
  const url = () => {
    const { cloudId, uuid, path } = of()
    const { by = 'name', dir = 'asc', type = '' } = wishes()
    return `${ChannelsApi.channelCloudByIdFilesFullPathUrl(cloudId, uuid, path, by, dir, type, pageSize)}&`
  }
  const list = usePagedList({ url, make: (file: CloudFile) => files.make(file) })
  const { rows, more, page, state } = list

  const replace = (file: CloudFile) =>
    void (rows.value = rows.value.map((row) => (row.uuid === file.uuid ? files.make({ ...row, ...file }) : row)))

  const add = (added: readonly CloudFile[]) => {
    const known = new Set(rows.value.map(({ uuid }) => uuid))
    rows.value = [...rows.value, ...added.filter(({ uuid }) => !known.has(uuid)).map((file) => files.make(file))]
  }

  /** Takes away what has left the folder. On the server, files of the pages to come have moved up in their place. */
  async function remove(uuids: readonly string[]): Promise<void> {
    const gone = new Set(uuids)
    const hadMore = more.value || state.value === 'loading'
    const count = rows.value.length
    rows.value = rows.value.filter(({ uuid }) => !gone.has(uuid))
    const removed = count - rows.value.length
    if (!removed || !hadMore) return
    if (removed > pageSize || !more.value) return list.find()
    page.value--
    await list.next()
  }

  return { ...list, replace, add, remove }
}
