/*
 * Drives the composer as a member would, with typed text, chosen files or a knock, and compares
 * what reaches the platform through `sent`. Each test starts with compose(), which draws the
 * wrapper and then loads the channel's details, since the component needs a channel from the
 * store. The three channels and members differ because the right to write decides whether a text
 * field or the button for knocking appears.
 */
import { fireEvent } from '@testing-library/dom'
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { computed, h } from 'vue'
import { channels, getDetails } from '@/models/chat/channels'
import { message } from '@/models/chat/message'
import { useChatStore } from '@/store/chat'
import { open } from '@tests/open'
import WriteMessageWrapper from './WriteMessageWrapper.vue'

/** The composer of a chat, once its channel is loaded. */
async function compose(channelId: number, as: string) {
  const channel = computed(() => channels.find(channelId))
  // Draws nothing until the store has the channel; the computed then draws the wrapper by itself.
  const page = () => channel.value && h(WriteMessageWrapper, { channel: channel.value })
  const opened = await open(page, { as })
  await getDetails(channelId)
  return opened
}

it('sends with Enter what was typed, but no blank text, no new line and no half word', async () => {
  const { screen, user, sent } = await compose(12, 'anna')
  const field = await screen.findByRole('textbox')
  // The two blanks stay in the field, as Enter neither sends nor clears them. That is why the
  // message below begins with them.
  await user.type(field, '  {Enter}')
  expect(screen.queryByRole('button', { name: 'Senden' })).toBeNull()
  await user.type(field, 'Hallo{Shift>}{Enter}{/Shift}Welt')
  screen.getByRole('button', { name: 'Senden' })
  // This Enter confirms a word in an input method, so it must not count as sending. The event is
  // built by hand because these properties belong to no plain key press.
  fireEvent.keyDown(field, { key: 'Enter', isComposing: true })
  fireEvent.keyDown(field, { key: 'Enter', keyCode: 229 }) // as Safari says it
  await user.keyboard('{Enter}')
  // forms have line breaks of their own kind
  await expect.poll(() => sent('POST', '/channels/chats/1012/messages')).toEqual([{ content: '  Hallo\r\nWelt' }])
  expect(field).toHaveProperty('value', '')
})

it('sends each file by itself, and leaves the text', async () => {
  const { screen, user, sent } = await compose(12, 'ben')
  // The reply needs a message in the store that it can point to.
  message.insertOrUpdate({ uuid: 'a' })
  useChatStore().setReply(1012, 'a')
  await user.type(await screen.findByRole('textbox'), 'Moment')
  await user.click(await screen.findByRole('button', { name: 'Datei' }))
  const input = document.querySelector<HTMLInputElement>('input[type=file]')!
  await user.upload(input, [new File(['a'], 'a.txt'), new File(['bc'], 'b.txt')])
  await user.click(await screen.findByRole('button', { name: 'Hochladen' }))
  await expect.poll(() => sent('POST', '/channels/chats/1012/messages')).toHaveLength(2)
  const bodies = sent('POST', '/channels/chats/1012/messages') as { reply_uuid?: string; content: string }[]
  // Sorted, because the uploads start together and may arrive in either order.
  expect(bodies.map(({ content }) => content).sort()).toEqual(['a.txt', 'b.txt'])
  // Only one of the two requests carries the reply; which one is left open.
  expect(bodies.filter(({ reply_uuid }) => reply_uuid)).toHaveLength(1)
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'Moment')
})

it('lets those knock who may not write, and again only after a while', async () => {
  const { screen, user, sent, platform } = await compose(13, 'cora')
  await user.click(await screen.findByRole('button', { name: 'Anklopfen' }))
  const subject = await screen.findByRole('textbox')
  await user.click(subject)
  // One character over the limit of 120. The refusal must come before any request, and the
  // Backspace below leaves exactly 120, which is allowed.
  await user.paste('x'.repeat(121))
  await user.click(screen.getByRole('button', { name: 'Jetzt anklopfen' }))
  expect((await screen.findByRole('alert')).textContent).toContain('höchstens 120 Zeichen')
  expect(sent('POST', '/channels/chats/1013/messages/knock')).toEqual([])
  await user.type(subject, '{Backspace}')
  await user.click(await screen.findByRole('button', { name: 'Jetzt anklopfen' }))
  await expect.poll(() => document.querySelector('#knocking-area')!.textContent).toContain('Ab ')
  expect(sent('POST', '/channels/chats/1013/messages/knock')).toEqual([{ content: 'x'.repeat(120) }])
  expect(screen.queryByRole('button', { name: 'Anklopfen' })).toBeNull()

  const { meta } = channels.find(13)!
  const messages = platform.channels.find(({ id }) => id === 13)!.messages
  // The time of the knock is that of the message the platform stored, not one from the device's
  // clock.
  expect(meta.last_knocked_at).toBe(messages.at(-1)!.created_at)
  // the button comes by itself when its time has come
  const soon = dayjs().add(2, 'seconds').format('YYYY-MM-DD HH:mm:ss')
  channels.update(13, { meta: { ...meta, next_possible_knock_at: soon } })
  await screen.findByRole('button', { name: 'Anklopfen' })
})
