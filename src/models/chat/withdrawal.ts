import { ChannelsApi } from '@/api/ChannelsApi'
import type { MessageReply } from '@/api/replies/chat'
import { changeStored } from '@/core/http/cacheHttp'
import { d } from '@/core/utils/dates'
import { me_id } from '@/models/people/me'
import { channels, refreshList, reloadChannel } from './channels'
import { message, updateLocally } from './message'

const firstPage = (chatId: number) => ChannelsApi.channelsByIdMessagesUrl(chatId, 1)

type Withdrawn = Partial<MessageReply> & Pick<MessageReply, 'uuid'>

/**
 * A withdrawn text is gone everywhere at once: from its chat, the answers that quote it, the row of the chat, and the
 * copies that the next start would show.
 */
export async function hideWithdrawn(change: Withdrawn): Promise<void> {
  const former = message.find(change.uuid)
  if (former?.unset_at) return
  updateLocally({ message: change })
  const chatId = change.chat_id ?? former?.chat_id
  if (!chatId) return hideUnknown(change)
  void changeStored(firstPage(chatId), change.uuid, change)
  const channel = channels.all().find(({ chat_id }) => chat_id === chatId)
  const isInRow = !former || message.where('chat_id', chatId).at(-1)?.uuid === change.uuid
  if (!channel || !isInRow) return
  channels.update(channel.id, { meta: { ...channel.meta, description: '' } })
  await reloadChannel(channel.id)
}

/** One that was not loaded since the page began may still stand in a row, or in a stored copy. */
async function hideUnknown(change: Withdrawn): Promise<void> {
  for (const { chat_id } of channels.all()) if (chat_id) void changeStored(firstPage(chat_id), change.uuid, change)
  if (me_id.value) await refreshList(me_id.value)
}

/** Withdraws a message. */
export async function deleteItem(chatId: number, uuid: string): Promise<void> {
  const reply = await ChannelsApi.deleteChannelChatByIdMessageById(chatId, uuid, { hideSuccessMessages: true })
  const gone = { uuid, chat_id: chatId, content: '', content_rendered: '', unset_at: d.timestamp(new Date()) }
  hideWithdrawn(reply?.data ?? gone).catch(() => {}) // its row is loaded again with the list
}
