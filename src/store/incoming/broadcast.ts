import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { chatChannel, connect, userChannel, type Connection } from '@/native/realtime/connection'
import { errorReporter } from '@/core/notices/errorReporter'
import { useRootStore } from '../session/root'
import { catchUp } from './catchUp'
import { followClosingTimes } from './closingTimes'
import { messageAlert, type Alert } from './messageAlert'
import { listenToCounters, listenToMessages } from './messageEvents'
import { processNewNotification, type SentMessage } from './newMessage'

type Purpose = 'global' | 'chat' | 'survey' | 'conference' | 'news' | 'export'
type Id = number | null | undefined

type Notification = SentMessage | { type?: undefined; notification: Alert }

const useConnections = defineStore('connections', () => ({
  open: markRaw<Partial<Record<Purpose, Connection>>>({}),
}))

/** Opens the connection of a purpose and joins one channel, unless it is open. */
function join(purpose: Purpose, channel: string, joined?: () => void) {
  const { open } = useConnections()
  if (open[purpose]) return undefined
  const root = useRootStore()
  const connection = (open[purpose] = connect(() => root.authToken, joined))
  return connection.private(channel)
}

function leave(purpose: Purpose, channel: string): void {
  const { open } = useConnections()
  open[purpose]?.leave(channel)
  open[purpose]?.disconnect()
  delete open[purpose]
}

let stopFollowing = () => {}

function connectGlobal(userId: Id): Connection | undefined {
  if (!userId) return undefined
  const channel = join('global', userChannel(userId), () => void catchUp())
  if (!channel) return undefined
  listenToCounters(channel.notification(receive))
  stopFollowing()
  stopFollowing = followClosingTimes()
  return useConnections().open.global
}

async function receive(pushed: Notification): Promise<void> {
  try {
    const chatIsOpen = pushed.type === 'chat.message.sent' && (await processNewNotification(pushed))
    messageAlert.notifyUser(pushed.notification, chatIsOpen)
  } catch (failure) {
    errorReporter.throwError(failure)
  }
}

function leaveGlobal(userId: Id): void {
  stopFollowing()
  leave('global', userChannel(Number(userId)))
}

/**
 * After a token refresh: all connections join again, for they may have been refused with the old token. They stay open,
 * or what is sent meanwhile would be lost.
 */
function reconnectGlobal(userId: Id): void {
  if (!userId) return
  Object.values(useConnections().open).forEach((connection) => connection.rejoin())
  connectGlobal(userId)
}

/** The connections of the user's own channel that a screen holds while it is shown. */
const joinOwn = (purpose: Purpose) => (userId: Id) => (userId ? join(purpose, userChannel(userId)) : undefined)
/** Those that tell what happens to messages. Both tell the same, so only the first open one is heard. */
const tellers = ['survey', 'conference'] as const
const joinForMessages = (purpose: (typeof tellers)[number]) => (userId: Id) => {
  const channel = joinOwn(purpose)(userId)
  const { open } = useConnections()
  return channel && listenToMessages(channel, () => tellers.find((one) => open[one]) === purpose)
}
const leaveOwn = (purpose: Purpose) => (userId: Id) => leave(purpose, userChannel(Number(userId)))

const connectChat = (channelId: Id) => (channelId ? join('chat', chatChannel(channelId)) : undefined)
const leaveChat = (channelId: Id) => leave('chat', chatChannel(Number(channelId)))
const whisperTyping = (channelId: number, name: string) =>
  void useConnections().open.chat?.private(chatChannel(channelId)).whisper('typing', { name })

/**
 * What the platform sends without being asked. A connect function gives the joined channel, to which the caller adds
 * his own handlers, or nothing when that connection is open already. Connect in `onMounted`, leave in
 * `onBeforeUnmount`: any other pairing closes the connections of the next screen.
 */
export const broadcast = {
  connectGlobal,
  leaveGlobal,
  reconnectGlobal,
  connectChat,
  leaveChat,
  whisperTyping,
  connectSurvey: joinForMessages('survey'),
  leaveSurvey: leaveOwn('survey'),
  connectConference: joinForMessages('conference'),
  leaveConference: leaveOwn('conference'),
  connectNews: joinOwn('news'),
  leaveNews: leaveOwn('news'),
  connectExport: joinOwn('export'),
  leaveExport: leaveOwn('export'),
  processNewNotification,
}
