import { ChannelsApi } from '@/api/ChannelsApi'
import { forgetStored } from '@/core/http/cacheHttp'
import { users, type User } from '@/models/people/users'
import { channels, drop, reloadChannel, storeReply, type Channel } from './channels'
import { message } from './message'
import { unreadMessages, updateUnreadCount } from './unread'

// What people do to a channel: who is in it, how it is set, where it stands in one's own list.

export async function getUsers(channelId: number): Promise<User[]> {
  return (await ChannelsApi.getChannelsUsersById(channelId)).data.map((user) => users.make(user))
}

export const getUserIds = (channelId: number) => ChannelsApi.optionsChannelsUsersById(channelId)

export const makeUserAdmin = (channel: Pick<Channel, 'id'>, user: number, is_admin: boolean) =>
  storeReply(channel.id, ChannelsApi.postChannelsByIdUsersToggleAdmin(channel.id, { user, is_admin }))

export async function addUsers(channelId: number, userIds: number[]): Promise<void> {
  await storeReply(channelId, ChannelsApi.postChannelsByIdUsersAdd(channelId, { users: userIds }))
}

export async function removeUser(channelId: number, userIds: number[]): Promise<void> {
  await storeReply(channelId, ChannelsApi.postChannelsByIdUsersRemove(channelId, { users: userIds }))
}

export const updateChannel = (channel: Channel) =>
  storeReply(channel.id, ChannelsApi.putChannelsById(channel.id, channel))

export async function leaveChannel(channelId: number): Promise<void> {
  await ChannelsApi.postChannelsByIdLeave(channelId)
  drop(channelId)
}

export async function archiveChannel(channelId: number): Promise<void> {
  await ChannelsApi.postChannelsByIdArchive(channelId)
  drop(channelId)
}

export async function unarchiveChannel(channelId: number): Promise<void> {
  await ChannelsApi.postChannelsByIdUnarchive(channelId)
  mark(channelId, { is_archived: false })
}

/** Deletes the history for everybody. The chats load their messages again when they are opened. */
export async function clearMessages(channel: Pick<Channel, 'id' | 'chat_id'>): Promise<void> {
  await ChannelsApi.postChannelsByIdClearMessages(channel.id)
  message.deleteAll()
  if (channel.chat_id) await forgetStored(ChannelsApi.channelsByIdMessagesUrl(channel.chat_id, 1))
  // its row still shows the last message
  await reloadChannel(channel.id).catch(() => {})
}

export async function generateNewCode(channelId: number): Promise<void> {
  await storeReply(channelId, ChannelsApi.putChannelsByIdGenerateCode(channelId))
}

const silent = { showMessages: false }

export const setLeavable = ({ id }: Pick<Channel, 'id'>, is_leavable: boolean) =>
  storeReply(id, ChannelsApi.putChannelsByIdLeavable(id, { is_leavable }, silent))

export const setDisabled = ({ id }: Pick<Channel, 'id'>, is_disabled: boolean) =>
  storeReply(id, ChannelsApi.putChannelsByIdState(id, { is_disabled }))

export async function setMuted({ id }: Pick<Channel, 'id'>, is_muted: boolean): Promise<void> {
  await storeReply(id, ChannelsApi.putChannelsByIdMute(id, { is_muted }, silent))
  const unread = channels.find(id)?.meta.last_unread_count ?? 0
  updateUnreadCount(unreadMessages.value + (is_muted ? -unread : unread))
}

/** `interval` is how long everybody may write, in seconds; null for no end. */
export const setTwoWay = ({ id }: Pick<Channel, 'id'>, is_twoway: boolean, interval: number | null) =>
  storeReply(id, ChannelsApi.putChannelsByIdOneWayToggle(id, { is_twoway, interval }, silent))

export const setHiddenMemberlist = ({ id }: Pick<Channel, 'id'>, is_hidden_memberlist: boolean) =>
  storeReply(id, ChannelsApi.putChannelsByIdMemberlist(id, { is_hidden_memberlist }))

export const sendConferenceFeedback = (
  channelId: number,
  conferenceUuid: string,
  body: { feedback_quality: boolean },
) => ChannelsApi.putChannelsByIdConferencesByIdFeedback(channelId, conferenceUuid, body)

export const deleteConferenceFeedback = (channelId: number, conferenceUuid: string) =>
  ChannelsApi.deleteChannelsByIdConferencesByIdFeedback(channelId, conferenceUuid)

/** Reads the record only now: it may have changed while the platform was asked. */
function mark(channelId: number, change: Pick<Channel['meta'], 'is_archived' | 'is_pinned' | 'is_unread'>): void {
  const channel = channels.find(channelId)
  if (channel) channels.update(channelId, { meta: { ...channel.meta, ...change } })
}

type Chat = Pick<Channel, 'id' | 'chat_id'>

export async function setPinned({ id, chat_id }: Chat, is_pinned: boolean): Promise<void> {
  await ChannelsApi.postChannelsByIdPin(Number(chat_id), { is_pinned })
  mark(id, { is_pinned })
}

/** Marks a chat by hand. Use `setUnread` of the chats, which also knows of messages that were not read. */
export async function markUnread({ id, chat_id }: Chat, is_unread: boolean): Promise<void> {
  await ChannelsApi.postChannelChatByIdUnRead(Number(chat_id), { is_unread })
  mark(id, { is_unread })
}
