/*
 * Follows a withdrawn text through the places where it could still be read: the chat, the answers
 * that quote it, the row of the chat and the stored first page. The first test withdraws a loaded
 * message, the second one that the message store no longer knows. Both begin with the same chat on
 * the sandbox platform.
 */
import { expect, it } from 'vitest'
import { ChannelsApi } from '@/api/ChannelsApi'
import { cacheHttp } from '@/core/http/cacheHttp'
import { open } from '@tests/open'
import { post } from '../../../sandbox/chat'
import { channels, getDetails } from './channels'
import { fetchMessages } from './chats'
import { message } from './message'
import { deleteItem, hideWithdrawn } from './withdrawal'

const insult = 'Du Esel'

/** Anna's application, with a chat whose last message insults, after an answer to it. */
async function withInsult() {
  const application = await open(() => null, { as: 'anna' })
  const { platform } = application
  const channel = platform.channels.find(({ id }) => id === 12)!
  const { uuid } = post(platform, channel, platform.person(8)!, insult)
  const answer = post(platform, channel, platform.person(7)!, 'Wie bitte?', { reply_uuid: uuid })
  // both were written within a second
  channel.messages.push(channel.messages.splice(-2, 1)[0]!)
  // The late time keeps the insult last when messages are sorted by `created_at`, which is what
  // makes it the text of the row.
  channel.messages.at(-1)!.created_at = channel.activity_at = '2040-01-01 10:00:00'
  await getDetails(12)
  return { ...application, channel, uuid, answer: answer.uuid }
}
/** What a start without a network would show. */
async function stored(platform: Awaited<ReturnType<typeof withInsult>>['platform']) {
  // From here on the platform answers this chat with 500, so only the stored copy can supply data.
  // Without one the result is undefined.
  platform.rules.push({ path: '/channels/chats/1012/messages', status: 500 })
  return JSON.stringify((await cacheHttp(ChannelsApi.channelsByIdMessagesUrl(1012, 1)).catch(() => undefined))?.data)
}

it('takes a withdrawn text out of the chat, its row, its quotes and the stored copy', async () => {
  const { platform, uuid, answer } = await withInsult()
  await fetchMessages(1012, 1)
  expect(channels.find(12)!.meta.description).toBe(insult)
  expect(message.find(answer)!.reply).toMatchObject({ content: insult })

  // `deleteItem` does not wait for `hideWithdrawn`, but that changes message, quotes and row
  // before its first await, so all three can be checked at once.
  await deleteItem(1012, uuid)
  const reply = { unset_at: expect.any(String) as string, content: '', content_rendered: '' }
  expect([message.find(uuid), message.find(answer)!.reply]).toMatchObject([reply, reply])
  expect(channels.find(12)!.meta.description).toBe('')
  // Shows that a copy exists at all; otherwise the next check would prove nothing.
  expect(await stored(platform)).toContain('Wie bitte?')
  expect(await stored(platform)).not.toContain(insult)
})

it('does so too when only the row and the stored copy have it', async () => {
  const { platform, uuid, channel } = await withInsult()
  await fetchMessages(1012, 1)
  // With no stored message and no `chat_id` in the change, `hideWithdrawn` has to go through all
  // the channels.
  message.deleteAll()
  // The platform must have withdrawn it too, because on this path the row gets its text from the
  // reloaded list.
  Object.assign(channel.messages.at(-1)!, { content: '', unset_at: '2040-01-01 11:00:00' })
  await hideWithdrawn({ uuid, content: '', content_rendered: '', unset_at: '2040-01-01 11:00:00' })
  expect(channels.find(12)!.meta.description).toBe('')
  expect(await stored(platform)).toContain('Wie bitte?')
  expect(await stored(platform)).not.toContain(insult)
})
