import { Hono } from 'hono'
import { markRead, post, tell } from '../chat.ts'
import { channelRights, membershipOf, type Channel } from '../records/channel.ts'
import { createFile } from '../records/file.ts'
import { messageRecord, type Message } from '../records/message.ts'
import { displayname, personRow, type Person } from '../records/person.ts'
import { caller, fieldsOf, matches, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { now } from '../times.ts'

/** The chat of an address, and who asks for it, who must belong to it. */
function chatOf(c: Request) {
  const reader = caller(c)
  const channel = c.var.platform.channels.find(({ chat_id }) => chat_id === Number(c.req.param('chat')))
  const membership = channel && membershipOf(channel, reader)
  if (!channel || !membership) refuse(404, 'Diesen Chat gibt es nicht.')
  return { channel, reader, membership }
}

function messageOf(c: Request, channel: Channel): Message {
  const message = channel.messages.find(({ uuid }) => uuid === c.req.param('message'))
  return message ?? refuse(404, 'Diese Nachricht gibt es nicht.')
}

async function storeFile(c: Request, channel: Channel, author: Person, file: File, duration: number | null) {
  const { platform } = c.var
  const stored = createFile(platform.nextId(), {
    cloud_id: channel.cloud_id,
    user_id: author.id,
    name: file.name,
    type: file.type || 'application/octet-stream',
    created_at: now(),
    duration_in_seconds: duration,
    content: new Uint8Array(await file.arrayBuffer()),
  })
  platform.files.push(stored)
  return stored.id
}

/** Those who have seen a message: its author, and everybody who was there later. */
const readersOf = (channel: Channel, { created_at, user_id }: Message) =>
  channel.members.filter((member) => member.user_id === user_id || (member.read_at ?? '') >= created_at)

export const chats = new Hono<Sandbox>()
  .get('/channels/chats/:chat/messages', (c) => {
    const { channel, reader, membership } = chatOf(c)
    const { updated_at = '', is_read } = c.req.query()
    const wanted = channel.messages.filter(
      (message) =>
        message.updated_at >= updated_at && (is_read !== 'false' || message.created_at > (membership.read_at ?? '')),
    )
    return page(c, wanted.reverse(), (message) => messageRecord(c.var.platform, channel, message, reader), 20)
  })
  .post('/channels/chats/:chat/messages', async (c) => {
    const { channel, reader: author } = chatOf(c)
    if (!channelRights(channel, author)['post-message']) refuse(403, 'In diesem Chat kannst du gerade nicht schreiben.')
    const { content, file, reply_uuid } = await fieldsOf(c)
    if (!text(content).trim() && !(file instanceof File)) refuse(422, 'Die Nachricht ist leer.')
    const file_id = file instanceof File ? await storeFile(c, channel, author, file, null) : null
    const details = { file_id, reply_uuid: text(reply_uuid) || null }
    const message = post(c.var.platform, channel, author, text(content), details)
    return c.json(reply(messageRecord(c.var.platform, channel, message, author)))
  })
  .get('/channels/chats/:chat/messages/:message', (c) => {
    const { channel, reader } = chatOf(c)
    return c.json(reply(messageRecord(c.var.platform, channel, messageOf(c, channel), reader)))
  })
  .delete('/channels/chats/:chat/messages/:message', (c) => {
    const { platform } = c.var
    const { channel, reader } = chatOf(c)
    const message = messageOf(c, channel)
    if (!messageRecord(platform, channel, message, reader).can.delete)
      refuse(403, 'Diese Nachricht kannst du nicht löschen.')
    const time = now()
    Object.assign(message, { unset_at: time, updated_at: time, content: '', file_id: null, payload: {} })
    const { uuid, unset_at, content } = message
    tell(platform, channel, 'chat.message.unset', () => ({
      message: { uuid, unset_at, content, content_rendered: '' },
    }))
    return c.json(reply(messageRecord(platform, channel, message, reader)))
  })
  .get('/channels/chats/:chat/messages/:message/readers', (c) => {
    const { channel } = chatOf(c)
    const readers = readersOf(channel, messageOf(c, channel)).map(({ user_id }) => c.var.platform.person(user_id)!)
    return page(
      c,
      readers.filter((reader) => matches(c, displayname(reader))),
      personRow,
    )
  })
  .post('/channels/chats/:chat/read', (c) => {
    const { channel, reader } = chatOf(c)
    markRead(channel, reader)
    tellOwnWindows(c, channel, reader, 'channels.read')
    return c.json(reply(null))
  })
  .post('/channels/chats/:chat/unread', async (c) => {
    const { channel, reader, membership } = chatOf(c)
    membership.is_unread = Boolean((await fieldsOf(c))['is_unread'])
    tellOwnWindows(c, channel, reader, 'channels.unread')
    return c.json(reply(null))
  })
  .post('/channels/chats/:chat/pin', async (c) => {
    chatOf(c).membership.is_pinned = Boolean((await fieldsOf(c))['is_pinned'])
    return c.json(reply(null))
  })

const tellOwnWindows = (c: Request, channel: Channel, { id }: Person, event: string) =>
  tell(
    c.var.platform,
    channel,
    event,
    (member) => ({ channel: { id: channel.id, meta: { is_unread: membershipOf(channel, member)!.is_unread } } }),
    (member) => member.id === id,
  )
