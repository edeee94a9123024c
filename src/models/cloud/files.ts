/*
 * Stores files and folders by uuid and carries out what users do with them in a cloud: create,
 * move, rename, share and delete. Creating and moving write the platform's answer into `files`,
 * and deleting removes rows once the requests are through. Renaming, the change of collaboration
 * and the fetching of details only return what came back, so the store stays as it was. Files
 * attached to news have no cloud and are looked up through their news item.
 */
import { ChannelsApi } from '@/api/ChannelsApi'
import type { FileReply } from '@/api/replies/cloud'
import { momentOf } from '@/core/http/platformTime'
import { errorReporter } from '@/core/notices/errorReporter'
import { readableName } from '@/core/utils/fileNames'
import { me_id } from '@/models/people/me'
import { Records } from '@/models/records/records'
import { many, one, paired, pairs } from '@/models/records/relations'

/** A file or a folder of a cloud, or what was attached to a message. */
export type CloudFile = FileReply

export const files = new Records<CloudFile>({
  name: 'files',
  key: 'uuid',
  blank: () => ({
    id: null,
    uuid: '',
    user_id: null,
    name: null,
    description: '',
    path: '',
    meta: {},
    user: {},
    reserved: null,
    extension: '',
    type: '',
    hash: '',
    size: null,
    duration_in_seconds: null,
    thumbnail: '',
    file_type: '',
    is_protected_folder: null,
    is_collaborative: null,
    upload_limited_at: null,
    parent_id: null,
    expires_at: '',
    created_at: '',
    updated_at: '',
    cloud_id: null,
    can: {},
  }),
  read: { name: readableName },
  index: ['cloud_id'],
})

/** What lies in which folder. */
export const fileParent = pairs('fileParent', 'file_id', 'parent_id')
// Two separate sources: children are found through the pairs in `fileParent`, the parent through
// the file's own `parent_id`.
many(files, 'child_pivot', fileParent, 'file_id')
paired(files, 'children', files, fileParent, 'parent_id', 'file_id')
one(files, 'parent', files, 'parent_id')

export async function createFolder(
  cloudId: number,
  name: string,
  parent: string | undefined,
  is_protected_folder: boolean,
  upload_limited_at: string | null,
): Promise<void> {
  // The row is stored only from the answer, which brings the uuid that serves as key. A failed
  // request leaves no half-made folder behind.
  const folder = { parent, name, is_protected_folder, upload_limited_at }
  files.insertOrUpdate((await ChannelsApi.postChannelCloudByIdCreateDir(cloudId, folder)).data)
}

export async function createCloudFile(
  cloudId: number,
  name: string,
  parent: string | undefined,
  type: string,
): Promise<void> {
  files.insertOrUpdate((await ChannelsApi.postChannelCloudByIdCreate(cloudId, { name, parent, type })).data)
}

/**
 * What the user has put into a folder `since`, if all of it is there: the answer to his try may be lost. Only files have a
 * size.
 */
export async function findStored(
  cloudId: number,
  parent: string | undefined,
  wanted: readonly { name: string; size?: number }[],
  since: Date,
): Promise<FileReply[] | undefined> {
  // Newest first, and the last argument grows with what is wanted: 53 for three names.
  const latest = [cloudId, parent, undefined, 'created_at', 'desc', '', wanted.length + 50] as const
  const { data } = await ChannelsApi.getChannelCloudByIdFilesFullPath(...latest)
  // Files of other people, and those from before the try, must not pass for the result of it, even
  // if their names fit.
  const own = new Set(data.filter((file) => file.user_id === me_id.value && momentOf(file.created_at).isAfter(since)))
  // Each match is taken out of `own`, so one stored file cannot answer for two wanted ones: if
  // 'a.txt' with 10 bytes is wanted twice and lies there once, only one is found. Without a wanted
  // size the name alone decides. Names are compared as the platform sends them, not as `files`
  // reads them.
  const found = wanted.flatMap(({ name, size }) => {
    const twin = [...own].find((file) => file.name === name && (size === undefined || file.size === size))
    return twin && own.delete(twin) ? [twin] : []
  })
  // A part of it counts as nothing, so the caller gets either a file for each wanted name, in the
  // order of `wanted`, or undefined.
  return found.length === wanted.length ? found : undefined
}

export const getCloudFileDetails = async (cloudId: number, uuid: string): Promise<FileReply> =>
  (await ChannelsApi.getChannelCloudByIdFileById(cloudId, uuid)).data

/** Files with fresh addresses: those of a cloud, or else those that a news item carries. */
export async function getDetails(
  uuid: string,
  cloudId?: number | null,
  attachmentId?: number | null,
  newsId?: number | null,
): Promise<Pick<FileReply, 'meta'> & Partial<FileReply>> {
  // Without a cloud the uuid plays no part: the attachment is found by its own id within the news
  // item.
  return cloudId ? getCloudFileDetails(cloudId, uuid) : getAttachmentFileDetails(attachmentId, newsId)
}

async function getAttachmentFileDetails(attachmentId?: number | null, newsId?: number | null) {
  // The addresses come with the news item, so the whole item is loaded again for one attachment.
  const { attachments } = (await ChannelsApi.getChannelNewsById(Number(newsId))).data
  const attached = attachments.find(({ id }) => id === attachmentId)?.meta
  const address = attached?.download_uri
  if (!address) {
    // The report says only whether each attachment had an address, not what it was.
    const found = attachments.map(({ id, extension, file_type, type, meta }) => ({
      id,
      extension,
      file_type,
      type,
      download_uri: Boolean(meta.download_uri),
    }))
    // These have to be left before the error is raised, so that they can go along with it.
    const leave = (category: string, message: string) =>
      errorReporter.addBreadcrumb({ category, message, level: 'warning' })
    leave('target attachmentId', String(attachmentId))
    leave('attachmentSourceId', String(newsId))
    leave('data', JSON.stringify(found))
    errorReporter.throwError('Attachment could not be re-fetched')
  }
  // An empty `uri` falls back to the download address as well as a missing one.
  return { meta: { download_uri: address, uri: attached?.uri || address } }
}

/**
 * Takes the file as it stands now and asks for the opposite: null or false becomes true, true
 * becomes false. Passing the wished state would therefore undo it.
 */
export async function changeCollaboration({
  cloud_id,
  uuid,
  is_collaborative,
}: Pick<CloudFile, 'cloud_id' | 'uuid' | 'is_collaborative'>): Promise<FileReply> {
  const change = { is_collaborative: !is_collaborative }
  return (await ChannelsApi.putChannelCloudByIdFileByIChangeCollaboration(Number(cloud_id), uuid, change)).data
}

/** Takes the absolute path of the file, and its new name with the extension. */
export const renameFile = (cloudId: number, path: string, new_path: string) =>
  ChannelsApi.putChannelCloudByIdRenameFile(cloudId, { path, new_path }, { hideSuccessMessages: true })

/** Into another folder, or to the top without one. */
export async function moveFile(cloudId: number, uuids: string[], folder: string | null): Promise<void> {
  // `parent` is sent even when it is null, since that is what stands for the top.
  const move = { files_uuid: uuids, parent: folder }
  files.insertOrUpdate((await ChannelsApi.putChannelCloudByIdMoveFiles(cloudId, move)).data)
}

/**
 * Asks for all files in one request, and one by one only if that gives a falsy answer for several.
 * With a single uuid there is no second attempt, as it would ask the same again.
 */
export async function deleteFile(cloudId: number, uuids: string[]): Promise<void> {
  // A request that throws ends the whole deletion before the store is touched, so the rows stay.
  const remove = (some: string[]) =>
    ChannelsApi.deleteChannelCloudByIdDeleteFile(cloudId, { files: some }, { hideSuccessMessages: true })
  // where one is gone already, the others still lie there
  if (!(await remove(uuids)) && uuids.length > 1) for (const uuid of uuids) await remove([uuid])
  // Drops the rows of all given uuids, whatever the single requests returned.
  files.delete(({ uuid }) => uuids.includes(uuid))
}
