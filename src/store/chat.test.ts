import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { message } from '@/models/chat/message'
import { me_id } from '@/models/people/me'
import { open } from '@tests/open'
import { useChatStore } from './chat'

const page = () => null
const target = { chatId: 1012, channelId: 12 }
const messages = '/channels/chats/1012/messages'
const pending = () => useChatStore().pendingMessages[1012] ?? []
const chosen = { name: 'ausflug.txt', origin: new File(['Bus um 8'], 'ausflug.txt') }

it('shows a message at once, and the stored one in its place when the platform has it', async () => {
  await open(page, { as: 'anna' })
  const chat = useChatStore()
  chat.SET_REPLY_ID({ replyId: 'a', chatId: 1012 })
  const sending = chat.sendMessage({ content: 'Hallo', ...target })
  expect(pending()).toMatchObject([{ content: 'Hallo', status: 'pending', type: 'MESSAGE', reply_uuid: 'a' }])
  expect(chat.replyMessageId[1012]).toBe('')
  await sending
  expect([pending(), message.where('chat_id', 1012).map(({ content }) => content)]).toEqual([[], ['Hallo']])
})

it('keeps a message that failed until it is sent again or deleted, and drops what is forbidden', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  platform.rules.push({ path: messages, status: 500, times: 1 }, { path: messages, status: 403, times: 1 })
  await chat.sendMessage({ content: 'Ausflug am 4031. Tag', ...target })
  await chat.sendMessage({ content: 'Verboten', ...target })
  expect(pending()).toMatchObject([{ content: 'Ausflug am 4031. Tag', sendFailed: true }])

  const again = { ...target, uuid: pending()[0]!.uuid }
  await Promise.all([chat.resendPendingMessage(again), chat.resendPendingMessage(again)])
  expect([pending().length, sent('POST', messages).length]).toEqual([0, 3])
})

it('uploads files side by side, and can send a cancelled one again', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  const source = new AbortController()
  platform.rules.push({ path: messages, delay: 100, times: 2 })
  const cancelled = chat.sendMessage({ content: chosen.name, file: chosen, source, ...target })
  const other = chat.sendMessage({ content: 'plan.txt', file: { ...chosen, name: 'plan.txt' }, ...target })
  expect(pending().map(({ type, content }) => [type, content])).toEqual([
    ['UPLOADING', 'ausflug.txt'],
    ['UPLOADING', 'plan.txt'],
  ])
  await expect.poll(() => Object.values(chat.uploadProgress).map(({ progress }) => progress)).toEqual([50, 50])
  source.abort()
  await Promise.all([cancelled, other])
  expect([pending().map(({ content }) => content), chat.uploadProgress]).toEqual([['ausflug.txt'], {}])
  await chat.resendPendingMessage({ ...target, uuid: pending()[0]!.uuid })
  expect(pending()).toEqual([])
  expect(sent('POST', messages).at(-1)).toMatchObject({ content: 'ausflug.txt', file: { size: 8 } })
})

it('keeps unsent texts for their writer, over a reload and through a file that is sent meanwhile', async () => {
  await open(page, { as: 'anna' })
  const chat = useChatStore()
  chat.SET_CURRENT_MESSAGE({ newMessage: 'Liebe Eltern', chatId: 1012 })
  chat.SET_CURRENT_MESSAGE({ newMessage: 'weg damit', chatId: 1013 })
  chat.SET_CURRENT_MESSAGE({ newMessage: '', chatId: 1013 })
  await chat.sendMessage({ content: chosen.name, file: chosen, ...target })

  setActivePinia(createPinia())
  expect(useChatStore().newMessage).toEqual({ 1012: 'Liebe Eltern' })
  me_id.value = 8
  expect(useChatStore().newMessage).toEqual({})
  me_id.value = 7
  const sending = useChatStore().sendMessage({ content: 'Liebe Eltern', ...target })
  useChatStore().SET_CURRENT_MESSAGE({ newMessage: 'Noch etwas', chatId: 1012 })
  await sending
  expect(useChatStore().newMessage).toEqual({ 1012: 'Noch etwas' })
})

it('drops a text that was sent from another window', async () => {
  await open(page, { as: 'anna' })
  const chat = useChatStore()
  chat.SET_CURRENT_MESSAGE({ newMessage: 'Bus um 8', chatId: 1012 })
  chat.SET_CURRENT_MESSAGE({ newMessage: 'Danke!', chatId: 1015 })
  const key = Object.keys(localStorage).find((name) => name.endsWith(':1012'))!
  dispatchEvent(new StorageEvent('storage', { key, newValue: null }))
  expect(chat.newMessage).toEqual({ 1015: 'Danke!' })
})
