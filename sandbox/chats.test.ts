/*
 * Checks channels and their chats by acting as teacher, pupil and parent on one platform and
 * comparing what each of them gets. Requests go through `as(name)`; `platform` is read directly
 * where a test needs members or people that no answer supplies. What `post` and `tell` push
 * arrives in `heard` after the request has its answer, hence the polling. The seeded channels are
 * shared by the tests, so the setup before each test renews the platform and everything bound to
 * it.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform, messageForm } from '../tests/support/platform.ts'
import { Platform } from './platform.ts'

let { platform, api, as, heard } = freshPlatform()
let anna = as('anna')
let ben = as('ben')
let cora = as('cora')
beforeEach(() => {
  ;({ platform, api, as, heard } = freshPlatform())
  // These callers belong to the platform they were taken from, so they must be renewed together
  // with it. Otherwise requests would go to the former platform while `platform` and `heard` show
  // the new one.
  anna = as('anna')
  ben = as('ben')
  cora = as('cora')
})

it('makes a school quickly, with 200 channels for Anna and 5,000 messages in one of them', async () => {
  // not by the clock, since the machine may be busy with other things
  const times = Array.from({ length: 10 }, () => {
    // `cpuUsage` counts microseconds, so 150,000 becomes 150 ms. The new platform's `channels` is
    // an array and therefore truthy, which lets `&&` hand on the time.
    const start = process.cpuUsage()
    return new Platform().channels && process.cpuUsage(start).user / 1000
  })
  // The fastest of ten runs counts, since warming up or collecting garbage can slow single runs
  // without the code being slower.
  expect(Math.min(...times)).toBeLessThan(200)

  expect((await anna('GET', '/users/7/channels/chats?page=1&limit=10')).meta).toMatchObject({
    total: 200,
    last_page: 20,
  })
  expect((await anna('GET', '/users/7/channels/chats?page=21&limit=10')).list).toEqual([])
  // With 20 messages a page, 5,000 fill exactly 250 pages: the last one is still full, and the one
  // after it is an empty list, not an error.
  expect((await anna('GET', '/channels/chats/1014/messages?page=250')).list).toHaveLength(20)
  expect((await anna('GET', '/channels/chats/1014/messages?page=251')).list).toHaveLength(0)
})

it('brings a message to the others, and counts it until they read the chat', async () => {
  const unread = async () => (await ben('GET', '/channels/12')).data.meta['last_unread_count']
  // Brings Ben's count to zero first, so that the 1 expected later comes from Anna's message
  // alone.
  await ben('POST', '/channels/chats/1012/read')
  const { data } = await anna('POST', '/channels/chats/1012/messages', messageForm('Hallo <b>Klasse</b>'))
  expect(data).toMatchObject({ content_rendered: 'Hallo &lt;b&gt;Klasse&lt;/b&gt;', chat_id: 1012, can: { delete: 1 } })
  const notified = () => heard.filter(([, event]) => event === 'notification')
  const { members } = platform.channels.find(({ id }) => id === 12)!
  // `tell` reaches the author as well, so there is one notification for every member, Anna
  // included.
  await expect.poll(() => notified().length).toBe(members.length)
  expect(notified().find(([channel]) => channel === 'user.8')?.[2]).toMatchObject({
    type: 'chat.message.sent',
    message: { uuid: data.uuid, channel_id: 12, can: { delete: 0 } },
    notification: { unread_count: 1, is_muted: false },
  })
  // for the other windows of its author
  const own = notified().find(([channel]) => channel === 'user.7')?.[2]
  expect(own).toMatchObject({ message: { can: { delete: 1 } }, notification: { unread_count: 0, is_muted: true } })
  expect((await ben('GET', '/channels/chats/1012/messages?page=1')).list[0]!.uuid).toBe(data.uuid)
  expect(await unread()).toBe(1)
  await ben('POST', '/channels/chats/1012/read')
  expect(await unread()).toBe(0)
})

// Text is escaped as it was typed, so `&amp;` turns into `&amp;amp;`. The `2.` of a lesson must
// not begin a list, and a link to a `javascript:` address keeps its label but loses the link.
it.each([
  ['**Fett**, _kursiv_ und ~~weg~~', '<strong>Fett</strong>, <em>kursiv</em> und <del>weg</del>'],
  ['#Titel\n- eins\n- zwei', '<h1>Titel</h1>\n<ul>\n<li>eins</li>\n<li>zwei</li>\n</ul>\n'],
  ['`a<b` &amp; <style>', '<code>a&lt;b</code> &amp;amp; &lt;style&gt;'],
  ['2. Stunde: Sport\n<b>oben', '2. Stunde: Sport<br>&lt;b&gt;oben'],
  [
    '[da](https://a.example/?b&c) [dort](javascript:b)',
    '<a href="https://a.example/?b&amp;c" target="_blank">da</a> dort',
  ],
])('formats %j, and takes no markup from anybody', async (content, markup) => {
  const { data } = await anna('POST', '/channels/chats/1012/messages', messageForm(content))
  expect(data['content_rendered']).toBe(markup)
  // The channel shows its latest message as description, which must carry the same escaped markup
  // as the message itself.
  expect((await ben('GET', '/channels/12')).data.meta['description']).toBe(markup)
})

it('shows nothing more of people whom somebody blocked', async () => {
  const authors = async (who: typeof ben) =>
    new Set((await who('GET', '/channels/chats/1012/messages')).list.map((message) => message['user_id']))
  // Proves that Ben sees messages of person 10 to begin with; without this, their absence after
  // the blocking would say nothing. Anna's list at the end shows that the blocking counts for Ben
  // alone.
  expect(await authors(ben)).toContain(10)
  expect((await ben('DELETE', '/users/10/delete')).status).toBe(200)
  expect(await authors(ben)).not.toContain(10)
  expect(await authors(anna)).toContain(10)
})

it('keeps a file that somebody sends, and gives it to players that show no token', async () => {
  const photo = new File(['bits'], 'Tafel 1.jpg')
  const { data } = await ben('POST', '/channels/chats/1012/messages', messageForm('Foto', photo))
  expect(data['file']).toMatchObject({ name: 'Tafel 1.jpg', extension: 'jpg', size: 4 })
  const { meta } = data['file'] as { meta: { uri: string } }
  // Goes through `api` and not through `as`, so no person stands behind the request and the
  // address from `meta` has to suffice.
  expect(await (await api.request(meta.uri)).text()).toBe('bits')
})

// Someone outside a chat gets 404, as for a chat that does not exist, while members who lack a
// right get 403. An empty message from someone who may write gets 422.
it.each([
  ['a stranger reads a chat', 'cora', 'GET', '/channels/chats/1012/messages', 404],
  ['a parent writes where only the teacher does', 'cora', 'POST', '/channels/chats/1013/messages', 403],
  ['a pupil reads the list of his teacher', 'ben', 'GET', '/users/7/channels/chats', 403],
  ['a pupil opens or closes his class', 'ben', 'PUT', '/channels/12/state', 403],
  ['a pupil starts a group', 'ben', 'POST', '/channels/start', 403],
  ['nothing is sent', 'ben', 'POST', '/channels/chats/1012/messages', 422],
  ['the chat is no number', 'ben', 'POST', '/channels/chats/none/read', 404],
])('refuses when %s', async (_, name, method, path, status) => {
  // A GET request may not carry a body, so it gets none. The others send an empty object, which
  // the row where nothing is sent relies on.
  expect((await as(name)(method, path, method === 'GET' ? undefined : {})).status).toBe(status)
})

it('lets authors and admins delete a message, and nobody else', async () => {
  const { data } = await ben('POST', '/channels/chats/1012/messages', messageForm('Ups'))
  const path = `/channels/chats/1012/messages/${data.uuid}`
  expect((await as('cem')('DELETE', path)).status).toBe(403)
  // Deleting empties the message and notes the time, so the record itself still comes back. Anna
  // did not write it and deletes it as admin.
  expect((await anna('DELETE', path)).data).toMatchObject({ content: '', unset_at: expect.any(String) as string })
})

it('lets those who may not write knock, and shows only the admins who and what for', async () => {
  const { data } = await cora('POST', '/channels/chats/1013/messages/knock', { content: 'Klassenfahrt' })
  expect(data).toMatchObject({ type: 'KNOCK', next_possible_knock_at: expect.any(String) as string })
  const knockFor = async (id: number) => {
    // Yields undefined until the first notification for this person arrives, which keeps the poll
    // below waiting.
    const told = () => heard.find(([channel, event]) => channel === `user.${id}` && event === 'notification')?.[2]
    await expect.poll(told).toBeDefined()
    return told()
  }
  const otherParent = platform.channels.find(({ id }) => id === 13)!.members.at(-1)!.user_id
  expect(await knockFor(7)).toMatchObject({ message: { payload: { request: 'Klassenfahrt' }, user_id: 9 } })
  expect(await knockFor(otherParent)).toMatchObject({ message: { payload: {}, user_id: null } })
  // Searches the whole notification, because the name could also slip into its title or body, not
  // just into the fields of the message.
  expect(JSON.stringify(await knockFor(otherParent))).not.toContain('Cora')
  expect((await cora('POST', '/channels/chats/1013/messages/knock', {})).status).toBe(422)

  // Once the channel goes both ways, the same kind of request that a parent is refused with 403 in
  // the table above succeeds.
  await anna('PUT', '/channels/13/oneway', { is_twoway: true, interval: 1800 })
  expect((await cora('POST', '/channels/chats/1013/messages', messageForm('Danke!'))).status).toBe(200)
})

it('starts a group that others join by its code, until they leave', async () => {
  const { data } = await anna('POST', '/channels/start', { name: 'Garten-AG', users: [8, 10], is_public: true })
  // Must be somebody other than the invited 8 and 10, as a member who was added would not be
  // listed as JOINED.
  const mia = as(platform.people.find(({ type, id }) => type === 'STUDENT' && id > 100)!.username)
  expect((await mia('POST', '/channels/join-by-code', { code: data['code'] })).data.id).toBe(data.id)
  // Anna counts as ADDED to her own group, which makes three with 8 and 10. Sorting keeps the
  // order of members out of the comparison.
  expect((await anna('GET', `/channels/${data.id}/users`)).list.map(({ method }) => method).sort()).toEqual([
    ...['ADDED', 'ADDED', 'ADDED', 'JOINED'],
  ])
  await mia('POST', `/channels/${data.id}/leave`)
  expect((await mia('GET', `/channels/${data.id}`)).status).toBe(404)
})

it('holds a video conference that only its starter ends', async () => {
  await anna('POST', '/channels/12/conferences', { name: 'Kivo - Lesestunde', expires_at: 30 })
  // Starting a conference leaves a message in the chat, the newest and thus first in the list,
  // whose `target` leads the others to it.
  const [message] = (await ben('GET', '/channels/chats/1012/messages')).list
  const path = `/channels/12/conferences/${(message!['target'] as { uuid: string }).uuid}`
  expect((await ben('POST', `${path}/join`)).data['conference_link']).toContain('/sandbox/meeting/')
  expect((await ben('POST', `${path}/end-conference`)).status).toBe(403)
  expect((await anna('POST', `${path}/end-conference`)).data['participants_count']).toBe(1)
  expect((await ben('GET', path)).data['can']).toMatchObject({ 'submit-feedback': 1 })
})

it('moves the messages of a group into the new school year, and lets people write there again', async () => {
  // Probe and deed in one: when it is allowed, it really writes a message into the channel.
  const open = async () => (await ben('POST', '/channels/chats/1019/messages', messageForm('Hallo'))).status
  expect(await open()).toBe(403)
  const suggested = await anna('GET', '/channels/19/content-move/related-channels/single')
  expect(suggested.data.meta['displayname']).toBe('Deutsch 6b')
  const move = { old_channel_id: 18, new_channel_id: 19, chat: true, cloud: true }
  expect((await ben('POST', '/channels/content-move/move', move)).status).toBe(403)
  await anna('POST', '/channels/content-move/move', move)
  // Must be counted before the next `open()`, whose own message would make it 42.
  expect((await ben('GET', '/channels/19/metrics')).data['messages_count']).toBe(41)
  expect(await open()).toBe(200)
})
