/*
 * Runs the notification list without any markup, in a component that renders nothing, against the
 * simulated platform. The helper opens it as Anna and hands out a function that sends her numbered
 * reminders. Each test then loads through the feed and checks which rows stay visible.
 */
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { markNotificationAsRead } from '@/models/chat/message'
import { useNotificationStore } from '@/store/notification'
import { open } from '@tests/open'
import { remind } from '../../../../sandbox/notifications'
import { useNotifications } from './useNotifications'

async function openNotifications() {
  let feed!: ReturnType<typeof useNotifications>
  const chatId = () => useNotificationStore().personalNotificationChatId!
  const { platform } = await open(
    defineComponent(() => {
      feed = useNotifications(chatId)
      return () => null
    }),
    { as: 'anna' },
  )
  const remindAnna = (count: number, details = {}) => {
    for (let number = 1; number <= count; number++)
      remind(platform, platform.person(7)!, `Erinnerung ${number}`, details)
  }
  await useNotificationStore().setPersonalNotificationChannelChatId()
  return { feed, platform, remindAnna }
}

it('keeps the pages that were loaded when a notification is read', async () => {
  const { feed, remindAnna } = await openNotifications()
  remindAnna(50)
  const lengths = []
  for (const load of [feed.list.reload, feed.list.next, feed.list.next]) {
    await load()
    lengths.push(feed.rows.value.length)
  }
  // Pages hold 20 rows. The 50 reminders and four notifications that exist beforehand make 54, so
  // the third page adds only 14.
  expect(lengths).toEqual([20, 40, 54])

  await markNotificationAsRead(feed.rows.value[0]!.uuid)
  expect(feed.rows.value[0]!.is_read).toBe(true)
  expect(feed.rows.value).toHaveLength(54)
  expect(feed.list.page.value).toBe(3)
})

it('shows older unread ones also when the whole list answers after them', async () => {
  const { feed, platform, remindAnna } = await openNotifications()
  remindAnna(25, { is_read: true })
  const { personalNotificationChatId } = useNotificationStore()
  // Held so that the filtered list overtakes it. Its first page holds only read reminders, all
  // newer than the two unread ones; if `shownFrom` took its oldest date, both would vanish.
  const answer = platform.hold(`/channels/chats/${personalNotificationChatId}/messages`)
  const whole = feed.list.reload()
  feed.isFiltering.value = true
  await expect.poll(() => feed.rows.value.length).toBe(2)
  answer()
  await whole
  expect(feed.rows.value).toHaveLength(2)
})
