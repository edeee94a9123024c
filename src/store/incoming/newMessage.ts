import type { MessageReply, MessageTarget } from '@/api/replies/chat'
import { errorReporter } from '@/core/notices/errorReporter'
import { getCalendarEventById, tellViews } from '@/models/calendar/events'
import { isCounted, isOnScreen, showInRow, updateManually } from '@/models/chat/channels'
import { getConference, message } from '@/models/chat/message'
import { getDetails } from '@/models/chat/surveys'
import { unreadMessages, updateUnreadCount } from '@/models/chat/unread'
import { useNotificationStore } from '@/store/notification'
import type { Alert } from './messageAlert'

/** What comes on the user's own channel for every message that somebody else has written. */
export interface SentMessage {
  type: 'chat.message.sent'
  message: MessageReply & { channel_id: number }
  notification: Alert & { unread_count?: number }
}

/** Stores a new message, and counts it unless somebody is reading its chat. Answers whether somebody is. */
export async function processNewNotification({ message: sent, notification }: SentMessage): Promise<boolean> {
  const chatIsOpen = isOnScreen(sent.channel_id)
  // who is told that an event has moved may be looking at the day on which it was
  if (sent.target_type === 'event') tellViews().catch(errorReporter.throwError)
  const complete = message.find(sent.uuid) ? undefined : await withTarget(sent)
  // a chat that was loaded meanwhile has it already, and its row may be older
  if (!complete || message.find(sent.uuid)) {
    showInRow(sent.channel_id, sent)
    return chatIsOpen
  }
  message.insertOrUpdate(complete)
  const unread = Number(notification.unread_count ?? 0)
  if (sent.type === 'NC_EVENT') {
    const centre = useNotificationStore()
    centre.updateUnreadNotificationCount(centre.unreadNotifications + unread)
    return chatIsOpen
  }
  // its row can be loaded again, and the message is there without it
  await updateManually(sent.channel_id, complete).catch(errorReporter.throwError)
  if (isCounted(sent) && !notification.is_muted && !chatIsOpen) updateUnreadCount(unreadMessages.value + unread)
  return chatIsOpen
}

/** What a message carries comes as its sender sees it. If ours cannot be fetched, that has to do. */
async function withTarget(sent: SentMessage['message']): Promise<MessageReply> {
  try {
    return { ...sent, ...(sent.target && (await fetchTarget(sent, sent.target))) }
  } catch (failure) {
    errorReporter.throwError(failure)
    return sent
  }
}

/** Nobody has asked for what comes by itself, so nobody is told when a part of it does not. */
const quietly = { showMessages: false }

type Received = Pick<MessageReply, 'target'> & Partial<Pick<MessageReply, 'target_snapshot'>>

async function fetchTarget(
  { target_type, channel_id }: SentMessage['message'],
  { id, uuid }: MessageTarget,
): Promise<Received | undefined> {
  if (target_type === 'surveyForm' && id) return { target: (await getDetails(id, quietly)).data }
  if (target_type === 'surveys' && uuid) return { target: (await getDetails(uuid, quietly)).data }
  if (target_type === 'conferences' && uuid) return { target: (await getConference(channel_id, uuid, quietly)).data }
  if (target_type !== 'event' || !id) return undefined
  // it may have been cancelled, which is what the message says
  const { data: event } = await getCalendarEventById(id, quietly)
  const { name, begins_at, user } = event
  return { target: { ...event, id }, target_snapshot: { id, name, begins_at, user } }
}
