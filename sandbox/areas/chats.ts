/*
 * Carries the messages of a chat from posting to removal, and keeps track of who has read them.
 * Each request finds its channel, member and membership through chatOf. Text, files, surveys and
 * voice memos all go through send, which checks the right and stores the file before it posts; a
 * knock posts by itself, since it may come without any text. What has been read hangs on the
 * membership and not on the single message, apart from NC_EVENT messages, which have a mark of
 * their own.
 */
import { Hono } from 'hono'
import { chatOf, demand, type Right } from '../access.ts'
import { makeThumbnail, markRead, post, tell } from '../chat.ts'
import { membershipOf, type Channel } from '../records/channel.ts'
import { storeFile } from '../records/file.ts'
import { messageRecord, type Message } from '../records/message.ts'
import { displayname, personRow, type Person } from '../records/person.ts'
import { fieldsOf, matches, one, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { HOUR, later, now } from '../times.ts'

/**
 * Searches only the given channel, so a message of another chat is not found even with its right
 * id.
 */
export const messageOf = (c: Request, channel: Channel): Message =>
  one(c, channel.messages, 'message', 'Diese Nachricht gibt es nicht.')

/** Those who have seen a message: its author, and everybody who was there later. */
const readersOf = (channel: Channel, { created_at, user_id }: Message) =>
  channel.members.filter((member) => member.user_id === user_id || (member.read_at ?? '') >= created_at)

/** Posts what somebody sent, with its file, and answers with the new message. */
async function send(c: Request, right: Right, fields: Record<string, unknown>, details: Partial<Message>) {
  const { platform } = c.var
  const { channel, member: author } = chatOf(c)
  demand(right, channel, author)
  const { file, content, reply_uuid, duration_in_seconds } = fields
  // Text or a file is enough. Spaces alone do not count as text, though text that is accepted is
  // posted untrimmed.
  if (!text(content).trim() && !(file instanceof File)) refuse(422, 'Die Nachricht ist leer.')
  const place = { cloud_id: channel.cloud_id, user_id: author.id }
  // The key is left out unless a duration was sent, so ordinary files get none. A duration that is
  // no number becomes 0.
  const length = duration_in_seconds === undefined ? {} : { duration_in_seconds: Number(duration_in_seconds) || 0 }
  // The file comes first, because the message needs its id.
  const stored = file instanceof File ? await storeFile(platform, file, { ...place, ...length }) : null
  if (stored) makeThumbnail(platform, channel, stored)
  // The details come last, so they can give the message another type or the target of a survey.
  const message = post(platform, channel, author, text(content), {
    file_id: stored?.id ?? null,
    reply_uuid: text(reply_uuid) || null,
    ...details,
  })
  return c.json(reply(messageRecord(platform, channel, message, author)))
}

export default new Hono<Sandbox>()
  .get('/channels/chats/:chat/messages', (c) => {
    const { channel, member: reader, membership } = chatOf(c)
    const { updated_at = '', is_read } = c.req.query()
    // Everything up to the time of the last reading is seen. Somebody who has never read the chat
    // has an empty time, before which no message lies.
    const isSeen = (message: Message) =>
      message.type === 'NC_EVENT' ? message.is_read : message.created_at <= (membership.read_at ?? '')
    // Going by updated_at and not by created_at lets a client fetch what has changed since its
    // last request. Removed messages are among it, since removing one renews that time.
    const wanted = channel.messages.filter(
      (message) =>
        message.updated_at >= updated_at &&
        !reader.blocked.includes(message.user_id) &&
        !(is_read === 'false' && isSeen(message)),
    )
    // Turns the order round so that the last message in the channel comes first. This works on the
    // filtered copy, not on the channel.
    return page(c, wanted.reverse(), (message) => messageRecord(c.var.platform, channel, message, reader), 20)
  })
  .post('/channels/chats/:chat/messages', async (c) => send(c, 'post-message', await fieldsOf(c), {}))
  .post('/channels/chats/:chat/messages/survey', async (c) => {
    const fields = await fieldsOf(c)
    const { channel, member } = chatOf(c)
    // Only surveys of the sender himself are found, by either their id or their uuid.
    const survey = c.var.platform.surveys.find(
      ({ id, uuid, user_id }) =>
        user_id === member.id && (id === Number(fields['survey_form_id']) || uuid === fields['survey_uuid']),
    )
    if (!survey) refuse(422, 'Diese Umfrage gibt es nicht.')
    // Ties the survey to this channel, but only once, even if it is sent here several times.
    if (!survey.channel_ids.includes(channel.id)) survey.channel_ids.push(channel.id)
    const target_type = survey.is_form ? 'surveyForm' : 'surveys'
    return send(c, 'create-survey', fields, { target_type, target_id: survey.id })
  })
  .post('/channels/chats/:chat/messages/voice', async (c) => {
    const fields = await fieldsOf(c)
    if (!(fields['file'] instanceof File)) refuse(422, 'Die Aufnahme fehlt.')
    // The content is emptied, so a voice memo carries no text. It still passes the check in send,
    // because the file is there.
    return send(c, 'voice-memo', { ...fields, content: '' }, { type: 'VOICE' })
  })
  .post('/channels/chats/:chat/messages/knock', async (c) => {
    const { channel, member: author, membership } = chatOf(c)
    demand('knock', channel, author)
    // The pause belongs to the membership, so it holds for this person in this chat and leaves
    // others free to knock.
    if ((membership.next_possible_knock_at ?? '') > now()) refuse(422, 'Hier wurde schon angeklopft.')
    const request = text((await fieldsOf(c))['content'])
    // Whoever knocks at 08:00 can do so again from 20:00.
    const next_possible_knock_at = later(12 * HOUR)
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
    // Asks the same record that clients receive, so what they are shown as deletable and what is
    // accepted here cannot drift apart.
    if (!messageRecord(platform, channel, message, reader).can.delete)
      refuse(403, 'Diese Nachricht können nur andere löschen.')
    const time = now()
    // The message stays in its place without content, file or payload. The new updated_at brings
    // the removal to clients that ask only for changes.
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
    // Has to come before the event, which reads is_unread from the membership.
    markRead(channel, reader)
    tellOwnWindows(c, channel, reader, 'channels.read')
    return c.json(reply(null))
  })
  .post('/channels/chats/:chat/unread', async (c) => {
    const { channel, member: reader, membership } = chatOf(c)
    // Changes only the mark. The time of the last reading stays, so the message readers remain the
    // same.
    membership.is_unread = Boolean((await fieldsOf(c))['is_unread'])
    tellOwnWindows(c, channel, reader, 'channels.unread')
    return c.json(reply(null))
  })
  .post('/channels/chats/:chat/pin', async (c) => {
    chatOf(c).membership.is_pinned = Boolean((await fieldsOf(c))['is_pinned'])
    return c.json(reply(null))
  })

/**
 * Tells only the windows of the person himself, as nobody else is concerned by his reading. It may
 * stand below the routes that use it, because they run only after the module has loaded.
 */
const tellOwnWindows = (c: Request, channel: Channel, { id }: Person, event: string) =>
  tell(
    c.var.platform,
    channel,
    event,
    (member) => ({ channel: { id: channel.id, meta: { is_unread: membershipOf(channel, member)!.is_unread } } }),
    (member) => member.id === id,
  )
