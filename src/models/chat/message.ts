import { ChannelsApi } from '@/api/ChannelsApi'
import type { Conference, MessageReply, MessageTarget, Survey } from '@/api/replies/chat'
import type { FileReply } from '@/api/replies/cloud'
import type { CallOptions } from '@/core/http/http'
import { files } from '@/models/cloud/files'
import { moment, Records } from '@/models/records/records'
import { one } from '@/models/records/relations'
import { by } from '@/models/records/SortedList'

/** A chat message, or an entry of the notification centre. */
export type Message = Omit<Required<MessageReply>, 'file' | 'channel_id' | 'next_possible_knock_at'>

/** All messages that were ever loaded, those of a chat in the order in which they are shown. */
export const message = new Records<Message, { user: Message['user'] | null }>({
  name: 'message',
  key: 'uuid',
  blank: () => ({
    id: null,
    uuid: '',
    chat_id: null,
    user_id: null,
    file_uuid: null,
    reply_uuid: null,
    original_id: null,
    type: null,
    label: '',
    content_rendered: '',
    content: '',
    is_unset: null,
    unset_at: null,
    created_at: null,
    updated_at: null,
    deleted_at: null,
    user: {},
    reply: null,
    can: {},
    meta: {},
    target: null,
    target_snapshot: null,
    preview: null,
    target_type: '',
    survey_form_id: null,
    survey_uuid: null,
    survey: null,
    payload: {},
    actions: [],
    is_read: null,
    source_language: '',
  }),
  // people who were deleted leave their messages behind
  read: { user: (author) => author ?? {} },
  index: ['chat_id'],
  order: by('created_at', 'uuid'),
})

export const fileOf = one(message, 'file', files, 'file_uuid')

export async function fetchByChannel(chatId: number, page: number, unreadOnly = false) {
  const asked = moment()
  const reply = await ChannelsApi.getChannelChatByIdMessagesPaginated(chatId, page, unreadOnly)
  message.insertOrUpdate(reply.data, asked)
  return reply
}

export async function markNotificationAsRead(uuid: string): Promise<void> {
  message.insertOrUpdate((await ChannelsApi.putNotificationStatusSeen(uuid)).data)
}

export async function markNotificationAsUnread(uuid: string): Promise<void> {
  message.insertOrUpdate((await ChannelsApi.putNotificationStatusUnseen(uuid)).data)
}

/**
 * Merges a change into a stored message, and into the answers that quote it. One that was never loaded is left out: it
 * would stand there half-filled.
 */
export function updateLocally({ message: change }: { message?: Partial<MessageReply> }): void {
  if (!change?.uuid) return
  message.update(change.uuid, change)
  for (const { uuid, reply } of message.all().filter((answer) => answer.reply?.uuid === change.uuid))
    message.update(uuid, { reply: { ...reply!, ...change } })
}

export async function endConference(channelId: number, conferenceUuid: string): Promise<void> {
  const reply = await ChannelsApi.postChannelsByIdEndConferencesById(channelId, conferenceUuid, {
    hideSuccessMessages: true,
  })
  const carrier = message.all().find(({ target }) => target?.uuid === conferenceUuid)
  if (carrier && reply.data) message.update(carrier.uuid, { target: reply.data })
}

export const getConference = (channelId: number, conferenceUuid: string, options?: CallOptions) =>
  ChannelsApi.getChannelsByIdConferencesById(channelId, conferenceUuid, options)

export const updateSurvey = (uuid: string, survey: Survey): void => message.update(uuid, { target: survey })

/** Fetches what changed about an attached file, its thumbnail for instance. Without it the old data do. */
export async function updateFile({ uuid, cloud_id }: Pick<FileReply, 'uuid' | 'cloud_id'>): Promise<void> {
  if (!cloud_id) return
  try {
    const { data } = await ChannelsApi.getChannelCloudByIdFileById(cloud_id, uuid, { showMessages: false })
    files.insertOrUpdate(data)
  } catch {
    // the next visit loads the message anew
  }
}

/** What pushed surveys and conferences belong to. Each kind has ids of its own, so the kind must fit too. */
type PushedKind = 'survey' | 'conference'

/** Puts the present state of a survey or a conference into the messages that carry it. */
export function updateMessageFromBroadcast(target: Survey | Conference, kind: PushedKind): void {
  const carries = ({ target_type, target: held }: { target_type: string; target: MessageTarget | null }) => {
    if (!held || (target_type === 'conferences') !== (kind === 'conference')) return false
    // surveys of a single question are numbered apart
    if (target_type === 'surveyForm') return 'questions' in target && held.id === target.id
    return Boolean(held.uuid) && held.uuid === target.uuid
  }
  message.update(carries, { target })
}
