import { Hono } from 'hono'
import { chatOf, demand } from '../access.ts'
import { markRead, post, tell } from '../chat.ts'
import { membershipOf, type Channel } from '../records/channel.ts'
import { createFile } from '../records/file.ts'
import { messageRecord, type Message } from '../records/message.ts'
import { displayname, personRow, type Person } from '../records/person.ts'
import { fieldsOf, matches, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { HOUR, moment, now } from '../times.ts'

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
    const { channel, member: reader, membership } = chatOf(c)
    const { updated_at = '', is_read } = c.req.query()
    const wanted = channel.messages.filter(
      (message) =>
        message.updated_at >= updated_at && (is_read !== 'false' || message.created_at > (membership.read_at ?? '')),
    )
    return page(c, wanted.reverse(), (message) => messageRecord(c.var.platform, channel, message, reader), 20)
  })
  .post('/channels/chats/:chat/messages', async (c) => {
    const { channel, member: author } = chatOf(c)
    demand('post-message', channel, author)
    const { content, file, reply_uuid } = await fieldsOf(c)
    if (!text(content).trim() && !(file instanceof File)) refuse(422, 'Die Nachricht ist leer.')
    const file_id = file instanceof File ? await storeFile(c, channel, author, file, null) : null
    const details = { file_id, reply_uuid: text(reply_uuid) || null }
    const message = post(c.var.platform, channel, author, text(content), details)
    return c.json(reply(messageRecord(c.var.platform, channel, message, author)))
  })
  .post('/channels/chats/:chat/messages/voice', async (c) => {
    const { channel, member: author } = chatOf(c)
    demand('voice-memo', channel, author)
    const { file, duration_in_seconds } = await fieldsOf(c)
    if (!(file instanceof File)) refuse(422, 'Die Aufnahme fehlt.')
    const file_id = await storeFile(c, channel, author, file, Number(duration_in_seconds) || 0)
    const message = post(c.var.platform, channel, author, '', { type: 'VOICE', file_id })
    return c.json(reply(messageRecord(c.var.platform, channel, message, author)))
  })
  .post('/channels/chats/:chat/messages/knock', async (c) => {
    const { channel, member: author, membership } = chatOf(c)
    demand('knock', channel, author)
    if ((membership.next_possible_knock_at ?? '') > now()) refuse(422, 'Du hast schon angeklopft.')
    const request = text((await fieldsOf(c))['content'])
    const next_possible_knock_at = moment(new Date(Date.now() + 12 * HOUR))
    const message = post(c.var.platform, channel, author, '', { type: 'KNOCK', payload: { request } })
    Object.assign(membership, { last_knocked_at: message.created_at, next_possible_knock_at })
    return c.json(reply({ ...messageRecord(c.var.platform, channel, message, author), next_possible_knock_at }))
  })
  .get('/channels/chats/:chat/messages/:message', (c) => {
    const { channel, member: reader } = chatOf(c)
    return c.json(reply(messageRecord(c.var.platform, channel, messageOf(c, channel), reader)))
  })
  .delete('/channels/chats/:chat/messages/:message', (c) => {
    const { platform } = c.var
    const { channel, member: reader } = chatOf(c)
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
    const { channel, member: reader } = chatOf(c)
    markRead(channel, reader)
    tellOwnWindows(c, channel, reader, 'channels.read')
    return c.json(reply(null))
  })
  .post('/channels/chats/:chat/unread', async (c) => {
    const { channel, member: reader, membership } = chatOf(c)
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
