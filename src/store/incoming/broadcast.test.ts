/*
 * Drives the broadcast connections end to end against the sandbox platform, with Ben signed in and
 * Anna writing to him. Every test starts with asBen, which loads his channels, sets the counters
 * to zero and opens the global connection. News arrives in two ways: write posts a message on the
 * platform, while receive hands a chosen event straight to one of Ben's channels. The user alert
 * is a spy, and it is called only after processNewNotification has finished, so waiting for it
 * means that the message has been processed.
 */
import { open } from '@tests/open'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import type { Router } from 'vue-router'
import { makeThumbnail, post } from '../../../sandbox/chat'
import { conferencesOf, createConference } from '../../../sandbox/records/conference'
import { storeFile } from '../../../sandbox/records/file'
import { createMessage } from '../../../sandbox/records/message'
import { moment, now } from '../../../sandbox/times'
import { errorReporter } from '@/core/notices/errorReporter'
import { complaints } from '@/core/notices/notices'
import { connectRouter } from '@/core/routing/navigation'
import { can } from '@/core/utils/can'
import { channels, fetchChatChannels } from '@/models/chat/channels'
import { fetchMessages } from '@/models/chat/chats'
import { message } from '@/models/chat/message'
import { unreadMessages, updateUnreadCount } from '@/models/chat/unread'
import { files } from '@/models/cloud/files'
import { useNotificationStore } from '@/store/notification'
import { reconnect } from '@tests/connection'
import { broadcast } from './broadcast'
import { messageAlert } from './messageAlert'

const anna = 7
const ben = 8

/** Ben's application, with a chat that he shares with Anna. */
async function asBen() {
  // A method that is already spied on gives back the same spy, so the reset drops calls counted in
  // earlier tests. The mocked return keeps real sounds and notices away.
  const alerts = vi.spyOn(messageAlert, 'notifyUser').mockReset().mockReturnValue()
  const application = await open(() => null, { as: 'ben' })
  const { platform } = application
  await fetchChatChannels(ben, 1)
  // Both counters start from zero, so that later expectations can name absolute numbers such as 1
  // or 0.
  updateUnreadCount(0)
  useNotificationStore().updateUnreadNotificationCount(0)
  // Found by what it is, a two-way channel with both members, so the tests depend on no fixed
  // channel id.
  const channel = platform.channels.find(
    ({ members, is_twoway }) => is_twoway && [anna, ben].every((id) => members.some(({ user_id }) => user_id === id)),
  )!
  broadcast.connectGlobal(ben)
  return {
    ...application,
    alerts,
    id: channel.id,
    channel,
    // A function, so that an expectation repeated by waitFor or poll reads the present row and not
    // the one from the start.
    row: () => channels.find(channel.id)!,
    write: (content: string, details = {}) => post(platform, channel, platform.person(anna)!, content, details),
  }
}

/**
 * Puts a chat on screen without a real router: a route with a name and an id is enough here. The
 * id is a string, as in an address, and catchUp turns it back into a number.
 */
const show = (id: number) =>
  connectRouter({
    currentRoute: ref({ name: 'channel-single-chat', params: { id: String(id) } }),
  } as unknown as Router)

it('shows a new message, its row and the counter, and tells the user once', async () => {
  const { write, alerts, row } = await asBen()
  // The sandbox may give the row unread messages from the start, so its count is compared with
  // this one, while the overall counter was set to zero.
  const unread = row().meta.last_unread_count ?? 0
  const { uuid } = write('Turnbeutel nicht vergessen')
  await vi.waitFor(() => expect(alerts).toHaveBeenCalledOnce())
  // The second argument is the result of processNewNotification: false, since this chat is not on
  // screen.
  expect(alerts).toHaveBeenCalledWith(expect.objectContaining({ name: 'chat.message.sent' }), false)
  expect(message.find(uuid)?.content).toBe('Turnbeutel nicht vergessen')
  expect(row().meta).toMatchObject({ description: 'Turnbeutel nicht vergessen', last_unread_count: unread + 1 })
  expect(unreadMessages.value).toBe(1)
})

it('counts nothing in the chat that is open, and nothing twice', async () => {
  const { write, alerts, id, receive } = await asBen()
  show(id)
  const { uuid } = write('Ja')
  await vi.waitFor(() => expect(alerts).toHaveBeenCalledWith(expect.anything(), true))
  // Ben looks elsewhere before the same uuid is pushed again, so an open chat can no longer be the
  // reason for not counting. The push claims an unread count of 1 and carries no content, yet the
  // counter stays 0 and the stored text stays "Ja".
  show(1)
  receive(`user.${ben}`, 'notification', {
    type: 'chat.message.sent',
    message: { uuid, channel_id: id },
    notification: { unread_count: 1 },
  })
  await vi.waitFor(() => expect(alerts).toHaveBeenCalledTimes(2))
  expect([unreadMessages.value, message.find(uuid)?.content]).toEqual([0, 'Ja'])
})

it('keeps a message whose survey cannot be fetched', async () => {
  const { alerts, id, receive } = await asBen()
  const reports = vi.spyOn(errorReporter, 'throwError').mockReturnValue()
  const before = complaints.length
  // No survey answers to id 404, so fetching the target fails. The alert must come all the same,
  // which needs the failure to be handled inside processNewNotification: an error thrown from
  // there would skip notifyUser. The message keeps its bare target, the failure is reported once,
  // and the user sees no complaint.
  const sent = { uuid: 'a', channel_id: id, type: 'MESSAGE', target_type: 'surveyForm', target: { id: 404 }, user: {} }
  receive(`user.${ben}`, 'notification', { type: 'chat.message.sent', message: sent, notification: { title: 'Anna' } })
  await vi.waitFor(() => expect(alerts).toHaveBeenCalled())
  expect(message.find('a')?.target).toEqual({ id: 404 })
  expect(reports).toHaveBeenCalledOnce()
  expect(complaints).toHaveLength(before)
})

it('says nothing of its own where an event was cancelled', async () => {
  const { alerts, receive } = await asBen()
  const before = complaints.length
  // The target's id leads to no event any more, so the snapshot sent along is all that is left to
  // show. It has to survive the failed lookup.
  const event = { target_type: 'event', target: { id: 999 }, target_snapshot: { id: 999, name: 'Wandertag' } }
  const sent = { uuid: 'c', channel_id: 99, type: 'NC_EVENT', user: {}, ...event }
  receive(`user.${ben}`, 'notification', { type: 'chat.message.sent', message: sent, notification: {} })
  await vi.waitFor(() => expect(alerts).toHaveBeenCalled())
  expect(message.find('c')?.target_snapshot?.name).toBe('Wandertag')
  expect(complaints).toHaveLength(before)
})

it('counts entries of the notification centre there, and takes its counter from the platform', async () => {
  const { alerts, receive } = await asBen()
  const centre = useNotificationStore()
  const before = centre.unreadNotifications
  const sent = { uuid: 'b', channel_id: 99, type: 'NC_EVENT', user: {} }
  receive(`user.${ben}`, 'notification', {
    type: 'chat.message.sent',
    message: sent,
    notification: { unread_count: 2 },
  })
  await vi.waitFor(() => expect(alerts).toHaveBeenCalled())
  // The pushed unread_count of 2 is added to the centre's own counter, and the chats' counter
  // stays at 0.
  expect([centre.unreadNotifications, unreadMessages.value]).toEqual([before + 2, 0])
  // This event replaces the counter instead of adding to it, and a notification without a count
  // reads as zero. The handler runs at once, so nothing is awaited.
  receive(`user.${ben}`, 'notification.count.changed', { notification: {} })
  expect(centre.unreadNotifications).toBe(0)
})

it('fetches after a broken line what was sent and ended meanwhile', async () => {
  const { write, row, id, platform } = await asBen()
  // The chat has to be on screen, because catchUp fetches messages only for the open one.
  show(id)
  const conference = createConference(1, { channel_id: id, moderator_id: anna, name: '', expires_at: now() })
  conferencesOf(platform).push(conference)
  const carrier = write('Sprechstunde', { target_type: 'conferences', target_id: 1 })
  await vi.waitFor(() => expect(message.find(carrier.uuid)?.target).toMatchObject({ ended_at: null }))
  // Leaving stands for the broken line. The conference ends and a message is written while nobody
  // listens.
  broadcast.leaveGlobal(ben)
  conference.ended_at = now()
  const { uuid } = write('Wo seid ihr?')
  // Gives a push the time to arrive if the line were still open; otherwise the check that the
  // message is unknown would prove little.
  await new Promise((passed) => setTimeout(passed, 20))
  broadcast.connectGlobal(ben)
  expect(message.find(uuid)).toBeUndefined()
  // Joining runs catchUp, which refreshes the list and the counters first and then fetches the
  // messages of the open chat.
  reconnect()
  await vi.waitFor(() => expect(message.find(uuid)?.content).toBe('Wo seid ihr?'))
  expect(row().meta.description).toBe('Wo seid ihr?')
  // The end of a conference changes no message, so it comes with a separate request, made after
  // the missed messages were fetched. That is why it is polled for on its own.
  await expect.poll(() => message.find(carrier.uuid)?.target).toMatchObject({ ended_at: conference.ended_at })
})

it('hears each thing once after its token was renewed', async () => {
  const { write, alerts } = await asBen()
  // The connection is open already, so join returns nothing and no second listener is added. The
  // call with null below returns early, and the one with Ben's id rejoins the open connection
  // before it meets the same guard. One message therefore gives one alert and one count.
  broadcast.connectGlobal(ben)
  broadcast.reconnectGlobal(null)
  broadcast.reconnectGlobal(ben)
  write('Hallo')
  await vi.waitFor(() => expect(alerts).toHaveBeenCalled())
  expect([alerts.mock.calls.length, unreadMessages.value]).toEqual([1, 1])
})

it('has one connection for each purpose, and hears nothing after it has left', async () => {
  const { receive } = await asBen()
  const heard: unknown[] = []
  const listen = () =>
    broadcast.connectNews(ben)?.listen('.news.confirmed', ({ news_id }: { news_id: number }) => heard.push(news_id))
  // The order within the array matters: the first call opens the connection and gets a channel,
  // the second finds it open and gets undefined. So there is one handler, and news 3 is heard
  // once.
  expect([listen() === undefined, listen()]).toEqual([false, undefined])
  receive(`user.${ben}`, 'news.confirmed', { news_id: 3 })
  broadcast.leaveNews(ben)
  receive(`user.${ben}`, 'news.confirmed', { news_id: 4 })
  expect(heard).toEqual([3])
  expect(broadcast.connectSurvey(null)).toBeUndefined()
})

it('follows changes of messages and channels while a chat is shown', async () => {
  const { write, alerts, receive, id, row } = await asBen()
  const { uuid } = write('Wer kommt mit?')
  await vi.waitFor(() => expect(alerts).toHaveBeenCalled())
  // Both connections carry the same events, but only the first open one in the order survey,
  // conference acts on them.
  broadcast.connectSurvey(ben)
  broadcast.connectConference(ben)
  receive(`user.${ben}`, 'chat.message.updated', { ...message.find(uuid), content: 'Wer kommt heute mit?' })
  expect(message.find(uuid)?.content).toBe('Wer kommt heute mit?')
  // A message that was taken back stays in the store, with empty content and the time of its
  // removal.
  receive(`user.${ben}`, 'chat.message.unset', { message: { uuid, content: '', unset_at: '2025-01-01 10:00:00' } })
  receive(`user.${ben}`, 'channels.updated', { channel: { id, name: 'Ausflug' } })
  receive(`user.${ben}`, 'channels.read', { channel: { id } })
  await vi.waitFor(() => expect(row().meta).toMatchObject({ displayname: 'Ausflug', last_unread_count: 0 }))
  expect(message.find(uuid)).toMatchObject({ content: '', unset_at: '2025-01-01 10:00:00' })
})

it('shows a picture as soon as the platform has its small copy', async () => {
  const { write, alerts, platform, channel } = await asBen()
  broadcast.connectSurvey(ben)
  const file = new File(['...'], 'Ausflug.png', { type: 'image/png' })
  const photo = await storeFile(platform, file, { cloud_id: channel.cloud_id, user_id: anna })
  makeThumbnail(platform, channel, photo)
  write('Ausflug.png', { file_id: photo.id })
  await vi.waitFor(() => expect(alerts).toHaveBeenCalled())
  // The message arrives before the small copy is ready, so the file is first known without one.
  // The poll below waits until that changes, with no second message.
  expect(files.find(photo.uuid)?.meta.has_thumbnail).toBe(false)
  await expect.poll(() => files.find(photo.uuid)?.meta.has_thumbnail).toBe(true)
})

it('lets the row follow the newest message, whichever way it came and whatever comes after it', async () => {
  const { platform, alerts, row, receive, channel, id } = await asBen()
  const unheard = createMessage(platform.nextId(), anna, now(), 'Bin gleich da')
  // Put straight into the platform's records, so no push tells of it and the message is learnt
  // only by fetching the chat.
  channel.messages.push(unheard)
  await fetchMessages(channel.chat_id, 1)
  expect(row().meta.description).toBe('Bin gleich da')

  const known = { ...message.find(unheard.uuid)!, channel_id: id }
  // Its date lies years before the newest message. It is stored, but the row must keep the text of
  // the newer one.
  const older = { ...known, uuid: 'older', created_at: '2020-01-01 10:00:00', content_rendered: 'Wo bist du?' }
  const tell = (sent: object) =>
    receive(`user.${ben}`, 'notification', { type: 'chat.message.sent', message: sent, notification: {} })
  tell(older)
  await vi.waitFor(() => expect(alerts).toHaveBeenCalledOnce())
  expect([row().meta.description, message.find('older')?.chat_id]).toEqual(['Bin gleich da', channel.chat_id])
  // the row was loaded before the message was written, and its chat after that
  channels.update(id, { meta: { ...row().meta, description: 'Wo bist du?' } })
  // The message is already in the store, and still its push has to correct the row, which was left
  // with an outdated text.
  tell(known)
  await vi.waitFor(() => expect(alerts).toHaveBeenCalledTimes(2))
  expect(row().meta.description).toBe('Bin gleich da')
})

it('asks once for what two connections tell', async () => {
  const { receive, sent, id } = await asBen()
  broadcast.connectSurvey(ben)
  broadcast.connectConference(ben)
  // With the row gone, the update cannot be applied to anything known, so the channel has to be
  // fetched. Both connections hear of it, and one request must do.
  channels.delete(id)
  receive(`user.${ben}`, 'channels.updated', { channel: { id, name: 'Ausflug' } })
  await vi.waitFor(() => expect(channels.find(id)).toBeDefined())
  // With the survey connection closed, the conference connection becomes the first open one and
  // takes over. The row is known again, so the new name is applied from the event, and the number
  // of requests stays at one.
  broadcast.leaveSurvey(ben)
  receive(`user.${ben}`, 'channels.updated', { channel: { id, name: 'Wandertag' } })
  expect(channels.find(id)?.meta.displayname).toBe('Wandertag')
  expect(sent('GET', `/channels/${id}`)).toHaveLength(1)
})

it('knows the rights of a member who becomes an admin, and of those who may no longer see the others', async () => {
  const { receive, row, id, channel } = await asBen()
  broadcast.connectSurvey(ben)
  const member = channel.members.find(({ user_id }) => user_id === ben)!
  member.is_admin = !member.is_admin
  const before = row().can
  // The event repeats the known number of users and says nothing of the role. The new rights can
  // therefore come only from the platform's record, which was changed beforehand.
  receive(`user.${ben}`, 'channels.updated', { channel: { id, users_count: row().users_count } })
  await vi.waitFor(() => expect(row().can).not.toEqual(before))
  // As a plain member again, Ben may see the others just when the list is not hidden. The setting
  // is flipped rather than set, so it changes whatever the sandbox began with.
  member.is_admin = false
  channel.is_hidden_memberlist = !channel.is_hidden_memberlist
  const { is_hidden_memberlist } = channel
  receive(`user.${ben}`, 'channels.updated', { channel: { id, is_hidden_memberlist } })
  await vi.waitFor(() => expect(can('view-users', row())).toBe(!is_hidden_memberlist))
})

it('begins the next visit after what was read in another window', async () => {
  const { write, alerts, receive, row, id } = await asBen()
  const { created_at } = write('Gelesen')
  await vi.waitFor(() => expect(alerts).toHaveBeenCalled())
  // Times in this format sort as text, and an empty string, for a chat never read, comes before
  // them all.
  expect((row().meta.read_at ?? '') < created_at).toBe(true)
  receive(`user.${ben}`, 'channels.read', { channel: { id } })
  // The event carries no time of reading, so the row takes over the time of the newest message.
  expect(row().meta.read_at).toBe(created_at)
})

it('closes a chat when its time is over, or when its group was deactivated', async () => {
  const { receive, row, id, channel } = await asBen()
  // Ben must not be an admin here, so that the answer depends on the state of the chat.
  channel.members.find(({ user_id }) => user_id === ben)!.is_admin = false
  const mayWrite = () => can('post-message', row().chat)
  channel.twoway_expires_at = moment(new Date(Date.now() + 200))
  // The platform pushes nothing about the closing time, so the store is told by hand. That changes
  // what followClosingTimes watches, and it sets its timer anew.
  channels.update(id, { twoway_expires_at: channel.twoway_expires_at })
  expect(mayWrite()).toBe(true)
  // The reload is due at the closing time plus a tolerance of 1500 ms, so up to about 1.7 seconds
  // from now, longer than waitFor waits by default. A reload that came too early would be repeated
  // only after 15 seconds, beyond this limit.
  await vi.waitFor(() => expect(mayWrite()).toBe(false), 5000)

  // The platform's record is changed before the event is sent, here and for the deactivation
  // below, so that a reload finds the new state.
  channel.is_twoway = true
  broadcast.connectSurvey(ben)
  receive(`user.${ben}`, 'channels.updated', { channel: { id, is_twoway: true } })
  await vi.waitFor(() => expect(mayWrite()).toBe(true), 5000)
  channel.is_disabled = true
  receive(`user.${ben}`, 'channels.updated', { channel: { id, is_disabled: true } })
  await vi.waitFor(() => expect(mayWrite()).toBe(false), 5000)
})
