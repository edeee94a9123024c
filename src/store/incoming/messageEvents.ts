import type { ChannelReply, Conference, MessageReply, Survey } from '@/api/replies/chat'
import type { FileReply } from '@/api/replies/cloud'
import { errorReporter } from '@/core/notices/errorReporter'
import {
  advanceReadMark,
  channels,
  followChange,
  resetChannelLastUnreadCount,
  updateChannelLocally,
} from '@/models/chat/channels'
import { message, updateFile, updateLocally, updateMessageFromBroadcast } from '@/models/chat/message'
import { hideWithdrawn } from '@/models/chat/withdrawal'
import type { EventName, PrivateChannel } from '@/native/realtime/connection'
import { useNotificationStore } from '@/store/notification'

interface ChannelChange {
  channel?: Partial<ChannelReply> & Pick<ChannelReply, 'id'>
}

/** A failed change has to wait until its screen loads anew. */
const follow = (change: Promise<unknown>) => void change.catch(errorReporter.throwError)

/** What happens to messages and channels that are there already, as long as `isHeard` says so. */
export function listenToMessages(channel: PrivateChannel, isHeard: () => boolean): PrivateChannel {
  const on = <Payload>(event: EventName, handler: (payload: Payload) => void) =>
    channel.listen(event, (payload?: Payload) => payload && isHeard() && handler(payload))

  on('.chat.message.unset', ({ message: withdrawn }: { message?: Partial<MessageReply> }) => {
    if (withdrawn?.uuid) follow(hideWithdrawn({ ...withdrawn, uuid: withdrawn.uuid }))
  })
  on('.chat.message.updated', (changed: MessageReply) => {
    message.insertOrUpdate(changed)
    updateLocally({ message: changed })
  })
  on('.channels.updated', (change: ChannelChange) => change.channel && follow(followChange(change.channel)))
  on('.file.thumbnail.generated', (file: Pick<FileReply, 'uuid' | 'cloud_id'>) => {
    if (file.uuid && file.cloud_id) follow(updateFile(file))
  })
  on('.survey.voted', (survey: Survey) => updateMessageFromBroadcast(survey, 'survey'))
  on('.survey.ended', (survey: Survey) => updateMessageFromBroadcast(survey, 'survey'))
  on('.conference.ended', (conference: Conference) => updateMessageFromBroadcast(conference, 'conference'))
  return channel
}

/** What the same person did in another window, or what the platform counted. */
export const listenToCounters = (channel: PrivateChannel): PrivateChannel =>
  channel
    .listen('.channels.read', (change?: ChannelChange) => {
      // what was read here has no messages left to count, and its chat needs to know where they began
      const id = change?.channel?.id
      if (id && channels.find(id)?.meta.last_unread_count) advanceReadMark(id)
      showReadState(change)
    })
    .listen('.channels.unread', showReadState)
    .listen('.notification.count.changed', (change?: { notification?: { count?: number } }) => {
      if (change) useNotificationStore().updateUnreadNotificationCount(change.notification?.count)
    })

function showReadState(change?: ChannelChange): void {
  const { channel } = change ?? {}
  if (channel) follow(updateChannelLocally(channel).then(() => resetChannelLastUnreadCount(channel.id)))
}
