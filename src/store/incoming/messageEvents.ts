import type { ChannelReply, Conference, MessageReply, Survey } from '@/api/replies/chat'
import type { FileReply } from '@/api/replies/cloud'
import { errorReporter } from '@/core/notices/errorReporter'
import { resetChannelLastUnreadCount, updateChannelLocally } from '@/models/chat/channels'
import { message, updateFile, updateLocally, updateMessageFromBroadcast } from '@/models/chat/message'
import type { PrivateChannel } from '@/native/realtime/connection'
import { useNotificationStore } from '@/store/notification'

interface ChannelChange {
  channel?: Partial<ChannelReply> & Pick<ChannelReply, 'id'>
}

/** A failed change has to wait until its screen loads anew. */
const attempt = (change: Promise<unknown>) => void change.catch(errorReporter.throwError)

/** What happens to messages and channels that are there already. Two connections hear it; twice is like once. */
export const listenToMessages = (channel: PrivateChannel): PrivateChannel =>
  channel
    .listen('.chat.message.unset', updateLocally)
    .listen('.chat.message.updated', (changed?: MessageReply) => changed && void message.insertOrUpdate(changed))
    .listen('.channels.updated', (change?: ChannelChange) => {
      if (change?.channel) attempt(updateChannelLocally(change.channel))
    })
    .listen('.file.thumbnail.generated', (file?: Pick<FileReply, 'uuid' | 'cloud_id'>) => {
      if (file?.uuid && file.cloud_id) attempt(updateFile(file))
    })
    .listen('.survey.voted', (survey?: Survey) => survey && updateMessageFromBroadcast(survey, 'survey'))
    .listen('.survey.ended', (survey?: Survey) => survey && updateMessageFromBroadcast(survey, 'survey'))
    .listen('.conference.ended', (conference?: Conference) => {
      if (conference) updateMessageFromBroadcast(conference, 'conference')
    })

/** What the same person did in another window, or what the platform counted. */
export const listenToCounters = (channel: PrivateChannel): PrivateChannel =>
  channel
    .listen('.channels.read', showReadState)
    .listen('.channels.unread', showReadState)
    .listen('.notification.count.changed', (change?: { notification?: { count?: number } }) => {
      if (change) useNotificationStore().updateUnreadNotificationCount(change.notification?.count)
    })

function showReadState(change?: ChannelChange): void {
  const { channel } = change ?? {}
  if (channel) attempt(updateChannelLocally(channel).then(() => resetChannelLastUnreadCount(channel.id)))
}
