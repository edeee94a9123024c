import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import { markNotificationAsRead } from '@/models/chat/message'
import { useNotificationStore } from '@/store/notification'
import { open } from '@tests/open'
import { remind } from '../../../../sandbox/notifications'
import { useNotifications } from './useNotifications'

it('keeps the pages that were loaded when a notification is read', async () => {
  let feed!: ReturnType<typeof useNotifications>
  const chatId = () => useNotificationStore().personalNotificationChatId!
  const { platform } = await open(
    defineComponent(() => {
      feed = useNotifications(chatId)
      return () => null
    }),
    { as: 'anna' },
  )
  for (let number = 1; number <= 50; number++) remind(platform, platform.person(7)!, `Erinnerung ${number}`)
  await useNotificationStore().setPersonalNotificationChannelChatId()
  const lengths = []
  for (const load of [feed.list.reload, feed.list.next, feed.list.next]) {
    await load()
    lengths.push(feed.rows.value.length)
  }
  expect(lengths).toEqual([20, 40, 54])

  await markNotificationAsRead(feed.rows.value[0]!.uuid)
  expect(feed.rows.value[0]!.is_read).toBe(true)
  expect(feed.rows.value).toHaveLength(54)
  expect(feed.list.page.value).toBe(3)
})
