import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { chatChannel, connect, userChannel, type Connection } from '@/native/realtime/connection'
import { messageAlert, type Alert } from './messageAlert'

type Purpose = 'global' | 'chat' | 'survey' | 'conference' | 'news' | 'export'
type Id = number | null | undefined

interface Notification {
  type?: string
  notification: Alert
}

const useConnections = defineStore('connections', () => ({
  open: markRaw<Partial<Record<Purpose, Connection>>>({}),
}))

const storedToken = () => localStorage.getItem('auth_token') ?? sessionStorage.getItem('auth_token')

/** Opens the connection of a purpose and joins one channel, unless it is open. */
function join(purpose: Purpose, channel: string, token = storedToken) {
  const { open } = useConnections()
  if (open[purpose]) return undefined
  const connection = (open[purpose] = connect(token))
  return connection.private(channel)
}

function leave(purpose: Purpose, channel: string): void {
  const { open } = useConnections()
  open[purpose]?.leave(channel)
  open[purpose]?.disconnect()
  delete open[purpose]
}

function connectGlobal(userId: Id, token?: string): Connection | undefined {
  if (!userId) return undefined
  const channel = join('global', userChannel(userId), token ? () => token : storedToken)
  channel?.notification(receive)
  return channel && useConnections().open.global
}

function receive({ notification }: Notification): void {
  messageAlert.notifyUser(notification)
}

const leaveGlobal = (userId: Id) => leave('global', userChannel(Number(userId)))

/** After a token refresh. */
function reconnectGlobal(userId: Id, token: string): void {
  if (!userId) return
  leaveGlobal(userId)
  connectGlobal(userId, token)
}

/** The connections of the user's own channel that a screen holds while it is shown. */
const joinOwn = (purpose: Purpose) => (userId: Id) => (userId ? join(purpose, userChannel(userId)) : undefined)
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
  connectSurvey: joinOwn('survey'),
  leaveSurvey: leaveOwn('survey'),
  connectConference: joinOwn('conference'),
  leaveConference: leaveOwn('conference'),
  connectNews: joinOwn('news'),
  leaveNews: leaveOwn('news'),
  connectExport: joinOwn('export'),
  leaveExport: leaveOwn('export'),
}
