/*
 * Marks a person's notifications as seen or unseen and reports how much is still unread.
 * Notifications are messages in the centre that belongs to the caller, so marking one looks
 * nowhere else and answers with a message record.
 */
import { Hono } from 'hono'
import { tellPeople, unreadCount } from '../chat.ts'
import { notificationCentre, unseen } from '../notifications.ts'
import { messageRecord } from '../records/message.ts'
import { caller, one, reply, type Request, type Sandbox } from '../requests.ts'

/**
 * Makes the handler for both directions. The flag is set before the count is taken, so the number
 * told to the person already includes the change.
 */
const mark = (is_read: boolean) => (c: Request) => {
  const { platform } = c.var
  const person = caller(c)
  const centre = notificationCentre(platform, person)
  const notification = one(c, centre.messages, 'notification', 'Diese Benachrichtigung gibt es nicht.')
  notification.is_read = is_read
  tellPeople(platform, [person], 'notification.count.changed', () => ({
    notification: { count: unseen(platform, person) },
  }))
  return c.json(reply(messageRecord(platform, centre, notification, person)))
}

export default new Hono<Sandbox>()
  .get('/users/self/channels/personal-notifications', (c) => {
    const { id, chat_id } = notificationCentre(c.var.platform, caller(c))
    return c.json(reply({ id, chat_id }))
  })
  .put('/notifications/:notification/seen', mark(true))
  .put('/notifications/:notification/unseen', mark(false))
  .get('/users/self/activity-summary', (c) => {
    const { platform } = c.var
    const person = caller(c)
    // Chat and notifications are counted apart, each with its own function.
    const chat = { unread_count: unreadCount(platform, person) }
    return c.json(reply({ chat, notification: { unread_count: unseen(platform, person) } }))
  })
