/*
 * Answers the requests about file storage, where the files of a channel form its cloud. Nearly
 * every handler starts by gathering the channel, its files and the caller's standing into one
 * bundle, which the helpers for folders, ownership and names then work on. Those checks come
 * before a change to the stored files, so a refused request leaves them as they were. Folders and
 * files are the same kind of record in one flat list, tied together by parent_id, with null for
 * the top. A personal folder is an ordinary channel with one member, made when it is first asked
 * for.
 */
import { Hono } from 'hono'
import { owner } from '../access.ts'
import { tell } from '../chat.ts'
import type { Platform } from '../platform.ts'
import {
  channelRecord,
  createChannel,
  createMembership,
  membershipOf,
  nameFor,
  type Channel,
} from '../records/channel.ts'
import {
  createFile,
  fileRecord,
  maySee,
  mayUpload,
  pathOf,
  storeFile,
  within,
  type StoredFile,
} from '../records/file.ts'
import { displayname, type Person } from '../records/person.ts'
import { caller, fieldsOf, matches, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { now } from '../times.ts'

const MEGABYTE = 1024 * 1024
/**
 * Both limits are checked on upload and also sent out with the cloud. The size is in bytes: 100 *
 * 1024 * 1024 = 104857600.
 */
const UPLOADS = { upload_limit: 100 * MEGABYTE, max_number: 50 }

/** The cloud of an address with its channel, for those who belong to it. */
function cloudOf(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  const cloud_id = Number(c.req.param('cloud'))
  const channel = platform.channels.find((candidate) => candidate.cloud_id === cloud_id)
  const membership = channel && membershipOf(channel, person)
  // Outsiders get the same answer as for a cloud that does not exist. After this line both channel
  // and membership are certain.
  if (!channel || !membership) refuse(404, 'Diese Ablage gibt es nicht, oder sie gehört anderen.')
  // A list made for this request: files added to the platform later are missing from it, but its
  // entries are the stored objects themselves, so changing one of them changes the stored file.
  const files = platform.files.filter((file) => file.cloud_id === cloud_id)
  return { platform, person, channel, files, isAdmin: membership.is_admin }
}
/**
 * Taken from what cloudOf returns, so a field added there is known to all helpers at once.
 */
type Cloud = ReturnType<typeof cloudOf>

/**
 * Looks only among the files of this cloud, so a uuid from another one is not found.
 */
const find = ({ files }: Cloud, wanted: unknown) => files.find(({ uuid }) => uuid === wanted)

/** The folder that something is to go to; none is the top one. */
function folderIn(cloud: Cloud, wanted: unknown): string | null {
  // The word 'null' counts as the top folder just like a missing value.
  const isTop = !wanted || wanted === 'null'
  const folder = isTop ? undefined : find(cloud, wanted)
  // One test for two cases: a uuid that is not found and one that names a file instead of a
  // folder.
  if (!isTop && folder?.file_type !== 'DIR') refuse(404, 'Diesen Ordner gibt es nicht.')
  // For the top there is no folder to pass, and mayUpload decides on the channel and the person
  // alone.
  if (!mayUpload(cloud.platform, cloud.channel, cloud.person, folder))
    refuse(403, 'In diesen Ordner dürfen Sie nichts hochladen.')
  if (!folder) return null
  // Compares timestamps as text, which needs the limit in the same format as now(). Once it has
  // passed, it holds for everybody, admins and the folder's owner included.
  if (folder.upload_limited_at && folder.upload_limited_at < now()) refuse(422, 'Die Zeit für die Abgabe ist vorbei.')
  return folder.uuid
}

/** Changes belong to whoever put the file there, and to the admins. */
function demandOwn({ person, isAdmin }: Cloud, file: StoredFile | undefined): StoredFile {
  // Takes undefined as well, so the result of a search can be handed over without a check of its
  // own.
  if (!file) refuse(404, 'Diese Datei gibt es nicht.')
  return isAdmin || file.user_id === person.id ? file : refuse(403, 'Diese Datei gehört jemand anderem.')
}

function validName({ files }: Cloud, name: unknown, parent_id: string | null): string {
  const wanted = text(name).trim()
  // The name is tested after trimming, so blanks alone are refused too. Both kinds of slash are
  // barred because files are also looked up by their path.
  if (!wanted || /[\\/]/.test(wanted)) refuse(422, 'Dieser Name geht nicht.')
  // A name must be unique within its folder only, and upper and lower case make a difference. A
  // file that already has the name counts even if it is the one being renamed.
  if (files.some((file) => file.parent_id === parent_id && file.name === wanted))
    refuse(422, 'Diesen Namen gibt es hier schon.')
  return wanted
}

/**
 * Replies with a list, even for a single file; answerOne sends the bare record.
 */
const answer = ({ platform, person }: Cloud, c: Request, ...files: StoredFile[]) =>
  c.json(reply(files.map((file) => fileRecord(platform, file, person))))

const answerOne = ({ platform, person }: Cloud, c: Request, file: StoredFile) =>
  c.json(reply(fileRecord(platform, file, person)))

/** The folder that only its owner sees, as the cloud of a channel with one member. */
function personalChannel(platform: Platform, person: Person): Channel {
  // The id follows from the person, so 17 always gives 2000017 and a second request finds the same
  // channel. Other channels must stay clear of these ids.
  const id = 2_000_000 + person.id
  const existing = platform.channels.find((channel) => channel.id === id)
  if (existing) return existing
  // As an admin the only member may change everything in the folder.
  const members = [createMembership(person.id, { is_admin: true })]
  const channel = createChannel(id, { name: displayname(person), type: 'PERSONAL', created_at: now(), members })
  platform.channels.push(channel)
  return channel
}

/** Folders stand first, whatever the order. */
function orderOf(c: Request) {
  // A folder gives 0 and a file 1. The difference is taken before the direction applies, so
  // folders also lead in descending order.
  const isFile = ({ file_type }: StoredFile) => Number(file_type === 'FILE')
  const direction = c.req.query('order-dir') === 'desc' ? -1 : 1
  const by = c.req.query('order-by') ?? 'name'
  const value = (file: StoredFile) => {
    // Sizes are compared as text and need leading zeros for it: 950 becomes '000000000950' and
    // sorts before '000000001024'.
    if (by === 'size') return String(file.content.byteLength).padStart(12, '0')
    // A name without a dot is compared as a whole, since split then returns it undivided.
    if (by === 'type') return file.name.split('.').at(-1)!.toLowerCase()
    return by === 'updated_at' || by === 'created_at' ? file[by] : file.name
  }
  // With numeric, runs of digits compare as numbers, so 'Blatt 2' stands before 'Blatt 10'.
  return (one: StoredFile, other: StoredFile) =>
    isFile(one) - isFile(other) || direction * value(one).localeCompare(value(other), 'de', { numeric: true })
}

const ofClouds = (c: Request) => {
  const { platform } = c.var
  const person = owner(c)
  // The search applies to the name that this person sees. filter returns a new list, so sorting it
  // leaves the order of the platform's channels alone.
  const groups = platform.channels.filter(
    (channel) =>
      channel.type !== 'CHAT' &&
      channel.type !== 'PERSONAL' &&
      membershipOf(channel, person) &&
      matches(c, nameFor(platform, channel, person)),
  )
  const direction = c.req.query('order-dir') === 'desc' ? -1 : 1
  // A channel without any activity counts as '', which puts it first in ascending and last in
  // descending order.
  const value = (channel: Channel) =>
    c.req.query('order-by') === 'activity_at' ? (channel.activity_at ?? '') : channel.name
  groups.sort((one, other) => direction * value(one).localeCompare(value(other), 'de'))
  return page(c, groups, (channel) => channelRecord(platform, channel, person))
}

export default new Hono<Sandbox>()
  .get('/users/:user/channels/clouds', ofClouds)
  .get('/channels/personal-channel', (c) => {
    const person = caller(c)
    return c.json(reply(channelRecord(c.var.platform, personalChannel(c.var.platform, person), person)))
  })
  .get('/channels/cloud/:cloud', (c) => {
    const { platform, channel, files, person } = cloudOf(c)
    // No folder is given, so this is the right to upload at the top; folders are judged on their
    // own. It goes out as 0 or 1.
    const upload = Number(mayUpload(platform, channel, person))
    const size = files.reduce((sum, { content }) => sum + content.byteLength, 0)
    return c.json(
      reply({
        id: channel.cloud_id,
        channel_id: channel.id,
        size,
        is_locked: false,
        can: { upload, 'create-directory': upload },
        meta: UPLOADS,
      }),
    )
  })
  .get('/channels/cloud/:cloud/files', (c) => {
    const cloud = cloudOf(c)
    const { path = '', file_type, limit } = c.req.query()
    // a folder is named by its uuid or its path, and the top one by neither
    const uuid = c.req.query('file') === 'null' ? '' : (c.req.query('file') ?? '')
    // The uuid wins over the path. 'null' as file and '/' as path both end as '', which means the
    // top.
    const named = uuid || (path === '/' ? '' : path)
    const parent = find(cloud, named) ?? cloud.files.find((file) => pathOf(cloud.platform, file) === named)
    if (named && !parent) refuse(404, 'Diesen Ordner gibt es nicht.')
    const kind = file_type?.toUpperCase()
    // Only direct children are listed. A file_type other than file or dir, in whatever case, does
    // not filter at all.
    const shown = cloud.files.filter(
      (file) =>
        file.parent_id === (parent?.uuid ?? null) &&
        maySee(cloud.platform, file, cloud.person.id) &&
        (!['FILE', 'DIR'].includes(kind ?? '') || file.file_type === kind) &&
        matches(c, file.name),
    )
    shown.sort(orderOf(c))
    // Only a request with a limit is answered in pages; otherwise the whole list goes out.
    return limit ? page(c, shown, (file) => fileRecord(cloud.platform, file, cloud.person)) : answer(cloud, c, ...shown)
  })
  .get('/channels/cloud/:cloud/files/:file', (c) => {
    const cloud = cloudOf(c)
    const file = find(cloud, c.req.param('file'))
    // A file that the caller may not see is answered like one that does not exist.
    return answerOne(
      cloud,
      c,
      file && maySee(cloud.platform, file, cloud.person.id) ? file : refuse(404, 'Diese Datei gibt es nicht.'),
    )
  })
  .post('/channels/cloud/:cloud/upload', async (c) => {
    const cloud = cloudOf(c)
    const { platform, person, channel } = cloud
    const fields = await fieldsOf(c)
    // Files may come under either field name, singly or as a list. flat brings them into one row,
    // and the filter drops missing values and plain text.
    const sent = [fields['files[]'], fields['files']].flat().filter((file): file is File => file instanceof Object)
    if (!sent.length) refuse(422, 'Die Datei fehlt.')
    if (sent.length > UPLOADS.max_number) refuse(422, `Mehr als ${UPLOADS.max_number} Dateien auf einmal gehen nicht.`)
    if (sent.some(({ size }) => size > UPLOADS.upload_limit)) refuse(422, 'Dateien dürfen höchstens 100 MB groß sein.')
    // folderIn can still refuse here, before the first file is stored.
    const place = { cloud_id: channel.cloud_id, user_id: person.id, parent_id: folderIn(cloud, fields['parent']) }
    const stored = await Promise.all(sent.map((file) => storeFile(platform, file, place)))
    // The message goes to members other than the sender, and only to those who may see every
    // uploaded file, because its text lists all the names.
    if (['1', 'true'].includes(text(fields['has_push'])))
      tell(
        platform,
        channel,
        'notification',
        (member) => ({
          type: 'cloud.file.uploaded',
          notification: {
            name: 'cloud.file.uploaded',
            title: nameFor(platform, channel, member),
            body: `${displayname(person)}: ${stored.map(({ name }) => name).join(', ')}`,
            uri: `/cloud/files/${channel.id}`,
          },
        }),
        ({ id }) => id !== person.id && stored.every((file) => maySee(platform, file, id)),
      )
    return answer(cloud, c, ...stored)
  })
  .post('/channels/cloud/:cloud/create-directory', async (c) => {
    const cloud = cloudOf(c)
    const { platform, person, channel } = cloud
    const { parent, name, is_protected_folder, upload_limited_at } = await fieldsOf(c)
    const parent_id = folderIn(cloud, parent)
    // validName may refuse while the record is being put together. The folder joins the platform's
    // files only afterwards, so nothing is left behind.
    const folder = createFile(platform.nextId(), {
      file_type: 'DIR',
      cloud_id: channel.cloud_id,
      user_id: person.id,
      created_at: now(),
      name: validName(cloud, name, parent_id),
      parent_id,
      is_protected_folder: Boolean(is_protected_folder),
      upload_limited_at: text(upload_limited_at) || null,
    })
    platform.files.push(folder)
    return answerOne(cloud, c, folder)
  })
  .post('/channels/cloud/:cloud/create', async (c) => {
    const cloud = cloudOf(c)
    const { platform, person, channel } = cloud
    const { parent, name, type } = await fieldsOf(c)
    const parent_id = folderIn(cloud, parent)
    // Keeps letters only, so '.XLSX' becomes 'xlsx'; if nothing remains, it is 'docx'.
    const extension =
      text(type)
        .toLowerCase()
        .replace(/[^a-z]/g, '') || 'docx'
    const document = createFile(platform.nextId(), {
      cloud_id: channel.cloud_id,
      user_id: person.id,
      created_at: now(),
      name: validName(cloud, `${text(name).trim()}.${extension}`, parent_id),
      parent_id,
    })
    platform.files.push(document)
    return answerOne(cloud, c, document)
  })
  .put('/channels/cloud/:cloud/rename', async (c) => {
    const cloud = cloudOf(c)
    const { path, new_path } = await fieldsOf(c)
    // The file is named by its full path here, not by its uuid.
    const file = demandOwn(
      cloud,
      cloud.files.find((candidate) => pathOf(cloud.platform, candidate) === path),
    )
    // An unchanged name skips the check, which would find the file itself and report the name as
    // taken. The time of the change is set either way.
    if (file.name !== new_path) file.name = validName(cloud, new_path, file.parent_id)
    return answerOne(cloud, c, Object.assign(file, { updated_at: now() }))
  })
  .put('/channels/cloud/:cloud/files/move', async (c) => {
    const cloud = cloudOf(c)
    const { files_uuid, parent } = await fieldsOf(c)
    const parent_id = folderIn(cloud, parent)
    // Every file is checked before one is moved, so a single refusal keeps all of them in place.
    const moved = (Array.isArray(files_uuid) ? files_uuid : []).map((wanted) => demandOwn(cloud, find(cloud, wanted)))
    // If folder A holds B, moving A into B is refused, because B is found within A; otherwise the
    // two would hold each other and be cut off from the top. A move to the top has null as
    // parent_id and matches no uuid.
    if (moved.some((file) => [file, ...within(cloud.files, file)].some(({ uuid }) => uuid === parent_id)))
      refuse(422, 'Ein Ordner kann nicht in sich selbst liegen.')
    for (const file of moved) file.parent_id = parent_id
    return answer(cloud, c, ...moved)
  })
  .put('/channels/cloud/:cloud/files/:file/change', async (c) => {
    const cloud = cloudOf(c)
    const file = demandOwn(cloud, find(cloud, c.req.param('file')))
    file.is_collaborative = Boolean((await fieldsOf(c))['is_collaborative'])
    return answerOne(cloud, c, file)
  })
  .delete('/channels/cloud/:cloud/delete', (c) => {
    const cloud = cloudOf(c)
    const wanted = [...(c.req.queries('files') ?? []), ...(c.req.queries('files[]') ?? [])]
    // Ownership is demanded for the files named in the request, and one refusal deletes nothing.
    // What lies inside a named folder goes with it, whoever put it there.
    const gone = wanted.map((uuid) => demandOwn(cloud, find(cloud, uuid)))
    // The set takes care of overlaps, such as a folder named together with a file inside it.
    const all = new Set(gone.flatMap((file) => [file, ...within(cloud.files, file)]))
    cloud.platform.files = cloud.platform.files.filter((file) => !all.has(file))
    return c.json(reply(null))
  })
