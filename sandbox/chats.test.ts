import { beforeEach, expect, it } from 'vitest'
import { createApi } from './api.ts'
import { Platform } from './platform.ts'

let platform: Platform
let api: ReturnType<typeof createApi>
let heard: [channel: string, event: string, data: object][]
beforeEach(() => {
  heard = []
  platform = new Platform((...event) => void heard.push(event))
  api = createApi(platform)
})

interface Answer {
  status: number
  data: { [field: string]: unknown; meta: Record<string, unknown>; uuid: string }
  list: Answer['data'][]
}

/** Asks as one of the accounts: `as('anna')('GET', '/users/self')`. */
const as = (name: string) => async (method: string, path: string, body?: object) => {
  const person = platform.people.find(({ username }) => username === name)!
  const isForm = body instanceof FormData
  const reply = await api.request(`/v1${path}`, {
    method,
    headers: {
      authorization: `Bearer ${platform.signIns.token(person, name)}`,
      ...(isForm ? {} : { 'content-type': 'application/json' }),
    },
    body: isForm ? body : body && JSON.stringify(body),
  })
  const { data } = (await reply.json()) as { data: never }
  return { status: reply.status, data, list: data } as Answer
}
const [anna, ben, cora] = [as('anna'), as('ben'), as('cora')]
const message = (content: string, file?: File) => {
  const form = new FormData()
  form.append('content', content)
  if (file) form.append('file', file)
  return form
}

it('makes a school quickly, with 200 channels for Anna and 5,000 messages in one of them', async () => {
  const times = Array.from({ length: 10 }, () => {
    const start = performance.now()
    return new Platform() && performance.now() - start
  })
  expect(Math.min(...times)).toBeLessThan(20) // the machine may be busy with other things

  const sizes = async (path: string) => {
    const pages = [await anna('GET', `${path}page=1`), await anna('GET', `${path}page=2`)]
    return pages.map(({ list }) => list.length)
  }
  expect(await sizes('/users/7/channels/chats?limit=10&')).toEqual([10, 10])
  expect(await sizes('/channels/chats/1014/messages?')).toEqual([20, 20])
  expect((await anna('GET', '/channels/chats/1014/messages?page=250')).list).toHaveLength(20)
  expect((await anna('GET', '/users/7/channels/chats?page=20')).list).toHaveLength(10)
  expect((await anna('GET', '/users/7/channels/chats?page=21')).list).toEqual([])
})

it('brings a message to the others, and counts it until they read the chat', async () => {
  const unread = async () => (await ben('GET', '/channels/12')).data.meta['last_unread_count']
  await ben('POST', '/channels/chats/1012/read')
  const { data } = await anna('POST', '/channels/chats/1012/messages', message('Hallo <b>Klasse</b>'))
  expect(data).toMatchObject({ content_rendered: 'Hallo &lt;b&gt;Klasse&lt;/b&gt;', chat_id: 1012, can: { delete: 1 } })
  const notified = () => heard.filter(([, event]) => event === 'notification')
  await expect.poll(() => notified().length).toBe(platform.channels[0]!.members.length - 1)
  expect(notified().find(([channel]) => channel === 'user.8')?.[2]).toMatchObject({
    type: 'chat.message.sent',
    message: { uuid: data.uuid, channel_id: 12, can: { delete: 0 } },
  })
  expect((await ben('GET', '/channels/chats/1012/messages?page=1')).list[0]!.uuid).toBe(data.uuid)
  expect(await unread()).toBe(1)
  await ben('POST', '/channels/chats/1012/read')
  expect(await unread()).toBe(0)
})

it('keeps a file that somebody sends, and gives it to players that show no token', async () => {
  const { data } = await ben(
    'POST',
    '/channels/chats/1012/messages',
    message('Foto', new File(['bits'], 'Tafel 1.jpg')),
  )
  expect(data['file']).toMatchObject({ name: 'Tafel 1.jpg', extension: 'jpg', size: 4 })
  const { meta } = data['file'] as { meta: { uri: string } }
  expect(await (await api.request(meta.uri)).text()).toBe('bits')
})

it.each([
  ['a stranger reads a chat', cora, 'GET', '/channels/chats/1012/messages', 404],
  ['a parent writes where only the teacher does', cora, 'POST', '/channels/chats/1013/messages', 403],
  ['a pupil reads the list of his teacher', ben, 'GET', '/users/7/channels/chats', 403],
  ['nothing is sent', ben, 'POST', '/channels/chats/1012/messages', 422],
  ['the chat is no number', ben, 'POST', '/channels/chats/none/read', 404],
])('refuses when %s', async (_, person, method, path, status) => {
  expect((await person(method, path, method === 'POST' ? message('') : undefined)).status).toBe(status)
})

it('lets authors and admins delete a message, and nobody else', async () => {
  const { data } = await ben('POST', '/channels/chats/1012/messages', message('Ups'))
  const path = `/channels/chats/1012/messages/${data.uuid}`
  expect((await as('cem')('DELETE', path)).status).toBe(403)
  expect((await anna('DELETE', path)).data).toMatchObject({ content: '', unset_at: expect.any(String) as string })
})
