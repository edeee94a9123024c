/*
 * Drives the chat store against a simulated platform and follows messages from being sent until
 * they are stored, handed back or kept as failed. `open` signs anna in and gives the platform,
 * whose rules and holds make requests fail or wait, and `sent`, which lists the requests that went
 * out. Sending puts a message into the pending list at once while its request follows later, so
 * several tests look at the list before they await the promise. The outcome is read from that
 * list, the typed texts, their drafts in the storage and the posts.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import KivoNotifications from '@/app/notices/KivoNotifications.vue'
import { can } from '@/core/utils/can'
import { channels, getDetails } from '@/models/chat/channels'
import { fetchMessages, heardOf } from '@/models/chat/chats'
import { message } from '@/models/chat/message'
import { files } from '@/models/cloud/files'
import { me_id } from '@/models/people/me'
import { open } from '@tests/open'
import { clock } from '../../sandbox/clock'
import { createMessage } from '../../sandbox/records/message'
import { now } from '../../sandbox/times'
import { useChatStore } from './chat'
import { readDrafts } from './drafts'
import { holdsUnsent } from './unsent'

const page = () => null
const target = { chatId: 1012, channelId: 12 }
const messages = '/channels/chats/1012/messages'
/**
 * Reads the list anew at every call, because the store replaces the array with each change. A chat
 * that never had a pending message has no entry, hence the fallback.
 */
const pending = () => useChatStore().pendingMessages[1012] ?? []
const chosen = { name: 'ausflug.txt', origin: new File(['Bus um 8'], 'ausflug.txt') }

it('shows a message at once, and the stored one in its place when the platform has it', async () => {
  await open(page, { as: 'anna' })
  const chat = useChatStore()
  // The answered message has to be known first: the store looks it up when it queues, and would
  // send an empty `reply_uuid` if it found nothing.
  message.insertOrUpdate({ uuid: 'a' })
  chat.setReply(1012, 'a')
  const sending = chat.sendMessage({ content: 'Hallo', ...target })
  expect(pending()).toMatchObject([{ content: 'Hallo', status: 'pending', type: 'MESSAGE', reply_uuid: 'a' }])
  // The choice is used up on queueing, not on arrival, so a message written in the meantime does
  // not answer "a" as well.
  expect(chat.replyMessageId[1012]).toBe('')
  await sending
  expect([pending(), message.where('chat_id', 1012).map(({ content }) => content)]).toEqual([[], ['Hallo']])
})

it('answers no message that was deleted with the history of its chat', async () => {
  const { sent } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  chat.setReply(1012, 'gone')
  await chat.sendMessage({ content: 'Hallo', ...target })
  expect(sent('POST', messages)).toEqual([{ content: 'Hallo' }])
})

it('keeps a message that failed until it is sent again or deleted', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  platform.rules.push({ path: messages, status: 500, times: 1 })
  await chat.sendMessage({ content: 'Ausflug am 4031. Tag', ...target })
  expect(pending()).toMatchObject([{ content: 'Ausflug am 4031. Tag', sendFailed: true }])
  expect(holdsUnsent()).toBe(true)

  const again = { ...target, uuid: pending()[0]!.uuid }
  // Both presses come before any answer. The first clears `sendFailed` synchronously, so the
  // second finds nothing to resend. That makes two posts in all: the one that failed and one more.
  await Promise.all([chat.resendPendingMessage(again), chat.resendPendingMessage(again)])
  expect([holdsUnsent(), sent('POST', messages).length]).toEqual([false, 2])
})

it('gives back what was typed for a chat that was closed meanwhile, before what was typed since', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  // Loaded while the chat is still open, so the store believes that writing is allowed until the
  // refused post makes it load the channel again.
  await getDetails(12)
  platform.channels.find(({ id }) => id === 12)!.is_disabled = true
  const sending = [
    chat.sendMessage({ content: 'Erstens', ...target }),
    chat.sendMessage({ content: 'Zweitens', ...target }),
  ]
  // Typed after both sends, since sending a text empties the field. When "Erstens" is refused,
  // "Zweitens" is taken back with it and both are put before "Dritt". The second then finds itself
  // gone from the list when its turn comes, so there is one post and not two.
  chat.setText(1012, 'Dritt')
  await Promise.all(sending)
  expect([pending(), chat.newMessage[1012], sent('POST', messages).length]).toEqual([[], 'Erstens\nZweitens\nDritt', 1])
  await expect.poll(() => can('post-message', channels.find(12)?.chat)).toBe(false)

  // a file can't go back
  await chat.sendMessage({ content: chosen.name, file: chosen, ...target })
  expect(pending()).toMatchObject([{ type: 'UPLOADING', sendFailed: true }])
  chat.deletePendingMessage({ chatId: 1012, uuid: pending()[0]!.uuid })
})

it('says so when the platform gives back a text for a chat that is still open', async () => {
  const { platform, screen } = await open(KivoNotifications, { as: 'anna' })
  await getDetails(12)
  // The rule refuses posts alone. The channel can still be loaded and still allows writing, which
  // is the case where the store has to report the failure: nothing else would show why the text
  // came back.
  platform.rules.push({ method: 'POST', path: messages, status: 403 })
  await useChatStore().sendMessage({ content: '<script>', ...target })
  expect([pending(), useChatStore().newMessage[1012]]).toEqual([[], '<script>'])
  await screen.findByText(/Das hat nicht geklappt/)
})

it('sends one text after the other, and takes one that arrives on its own for sent', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  const reply = platform.hold(messages)
  const sending = ['eins', 'zwei', 'drei'].map((content) => chat.sendMessage({ content, ...target }))
  expect(pending()).toHaveLength(3)
  // "zwei" is still waiting behind "eins". Its turn comes all the same, but it is looked up in the
  // list again before posting and skipped, so two posts are left for three texts.
  chat.deletePendingMessage({ chatId: 1012, uuid: pending()[1]!.uuid })
  await expect.poll(() => sent('POST', messages)).toHaveLength(1)
  const pushed = (content: string) =>
    message.insertOrUpdate({ uuid: content, chat_id: 1012, user_id: 7, type: 'MESSAGE', content, created_at: now() })
  // Both texts are pushed, yet only "eins" leaves the list, because its request is already out.
  // "drei" has not been posted, so a stored message with the same words can't be it.
  for (const content of ['eins', 'drei']) pushed(content)
  expect(pending().map(({ content }) => content)).toEqual(['drei'])
  reply()
  await Promise.all(sending)
  expect(sent('POST', messages)).toHaveLength(2)
})

it.each([
  ['was lost', 0, 0],
  ['came from a gateway, as the platform was too slow', 502, 0],
  ['was lost on a phone whose clock is ahead', 0, 20],
])('sends each message once, also two that say the same, and one whose answer %s', async (_, status, minutesAhead) => {
  // With 20, the platform's clock stands 20 minutes behind the device's. A message stored now then
  // looks older than one written five minutes ago by the device, so times of the two clocks can't
  // be compared directly.
  clock.move(new Date(Date.now() - minutesAhead * 60_000))
  const { platform } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  // Counts in the platform's own data and not in the store, so a message that was posted twice
  // shows up as two.
  const stored = () =>
    platform.channels
      .find(({ id }) => id === 12)!
      .messages.filter(({ content }) => content === 'Danke!')
      .map(({ uuid }) => uuid)
  const before = stored().length
  const say = () => chat.sendMessage({ content: 'Danke!', ...target })
  await say()
  // With `arrives` the platform stores the message although the sender sees a failure; the next
  // rule lacks it, so the third message is really lost. To the store both look alike.
  platform.rules.push({ method: 'POST', path: messages, status, arrives: true, times: 1 })
  await say()
  platform.rules.push({ method: 'POST', path: messages, status: 0, times: 1 })
  await say()
  expect(pending()).toHaveLength(2)
  const [arrived, lost] = pending().map(({ uuid }) => uuid)

  // The store can't tell whether this one arrived, so it fetches what is new before posting. It
  // finds the stored text and drops the pending one without a post: two are stored, the first and
  // this one. The lost one finds no match of its own and is posted, which makes three.
  await chat.resendPendingMessage({ ...target, uuid: arrived! })
  expect([pending().map(({ uuid }) => uuid), stored().length - before]).toEqual([[lost], 2])
  await chat.resendPendingMessage({ ...target, uuid: lost! })
  expect([pending(), stored().length - before]).toEqual([[], 3])
})

it('sends a message once whose answer was lost, also when a whole class has written since', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  // Gives the store a latest known message, whose time becomes the point from which it later
  // searches for the lost one.
  await fetchMessages(1012, 1)
  platform.rules.push({ method: 'POST', path: messages, status: 502, arrives: true, times: 1 })
  await useChatStore().sendMessage({ content: 'Treffpunkt ist die Turnhalle', ...target })
  const { messages: stored } = platform.channels.find(({ id }) => id === 12)!
  // Thirty messages of user 8 now lie after the one in question, so looking at just the newest few
  // would miss it and post it a second time.
  for (let id = 90_000; id < 90_030; id++) stored.push(createMessage(id, 8, now(), 'Ok'))
  await useChatStore().resendPendingMessage({ ...target, uuid: pending()[0]!.uuid })
  expect([pending(), sent('POST', messages).length]).toEqual([[], 1])
})

it('keeps a photo, a recording and a survey that were lost, when the next one arrives', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  platform.rules.push({ method: 'POST', path: `${messages}*`, status: 0 })
  // Both photos have the same name and differ in size: "Halle" has 5 bytes and "Klettern" 8. The
  // stored file of size 8 can therefore only be the second.
  const photo = (content: string) => ({ name: 'image.jpg', origin: new File([content], 'image.jpg') })
  const recording = (duration: number) => ({
    file: { ...files.make({ duration_in_seconds: duration }), blob: new Blob() },
    duration,
  })
  for (const name of ['Halle', 'Klettern'])
    await chat.sendMessage({ content: 'image.jpg', file: photo(name), ...target })
  for (const length of [65_000, 4000]) await chat.sendVoice({ ...recording(length), ...target })
  for (const surveyFormId of [1, 2]) await chat.sendMessage({ content: 'survey', surveyFormId, ...target })
  const ids = pending().map(({ uuid }) => uuid)
  expect(ids).toHaveLength(6)

  const arrived = { chat_id: 1012, user_id: 7, created_at: now() }
  const stored = [
    { type: 'MESSAGE', content: 'image.jpg', file: { uuid: 'f', size: 8 } },
    { type: 'VOICE', content: '', file: { uuid: 'g', duration_in_seconds: 4000 } },
    { type: 'MESSAGE', content: 'survey', target_type: 'surveyForm', target: { id: 2 } },
  ]
  stored.forEach((one, index) =>
    message.insertOrUpdate({ uuid: `${index}`, file_uuid: one.file?.uuid ?? null, ...arrived, ...one }),
  )
  // Of each pair the second has arrived: the photo of 8 bytes, the recording of 4000 and the
  // survey form 2. The first ones, at 0, 2 and 4, must stay, though type and text are the same.
  expect(pending().map(({ uuid }) => uuid)).toEqual([ids[0], ids[2], ids[4]])
  // or their store would ask before the page ends, in later tests too
  for (const uuid of ids) chat.deletePendingMessage({ chatId: 1012, uuid })
})

it('takes a message of two lines for sent in another country, where it is later', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await fetchMessages(1012, 1)
  platform.rules.push({ method: 'POST', path: messages, status: 0 })
  await useChatStore().sendMessage({ content: 'Gut gelandet\nBis bald', ...target })
  // The stored text has "\r\n" where "\n" was typed, so the comparison must not depend on the kind
  // of line break.
  const arrived = { uuid: 'a', chat_id: 1012, user_id: 7, type: 'MESSAGE', content: 'Gut gelandet\r\nBis bald' }
  // by the platform's clock it comes right after the latest message, which is minutes old at any time of the day
  message.insertOrUpdate({ ...arrived, created_at: heardOf(1012) })
  expect(pending()).toEqual([])
})

it.each([
  ['a text', {}, true],
  ['a survey', { surveyFormId: 5 }, false],
  ['a file', { file: chosen }, false],
])('lets the page end or asks first, when %s did not arrive', async (_, attached, ends) => {
  const { platform } = await open(page, { as: 'anna' })
  platform.rules.push({ method: 'POST', path: `${messages}*`, status: 500 })
  await useChatStore().sendMessage({ content: 'Wohin?', ...attached, ...target })
  // `dispatchEvent` returns false when a listener has called `preventDefault`, which is how a page
  // asks before it ends.
  expect(dispatchEvent(new Event('beforeunload', { cancelable: true }))).toBe(ends)
})

it('leaves what did not arrive in the storage while nobody sees the page, which may end then', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  platform.rules.push({ method: 'POST', path: messages, status: 0 })
  await chat.sendMessage({ content: 'Wichtig', ...target })
  chat.setText(1012, 'Und')
  // The test environment never hides its page by itself, so the property is replaced first and the
  // event sent after it, as the store reads `document.hidden` while handling the event.
  const show = (isShown: boolean) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(!isShown)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  show(false)
  expect(readDrafts(7)).toEqual({ 1012: 'Wichtig\nUnd' })
  show(true)
  // Once the page is seen again, the failed text stands in the pending list, so the draft shrinks
  // to what was typed. Otherwise the text would be there twice after a reload.
  expect([readDrafts(7), pending().length]).toEqual([{ 1012: 'Und' }, 1])

  // the next one fails, and the first one arrives, when he has put the phone away
  let fail = () => {}
  // Put in front of the rule that is still there, so that this one applies; the request hangs
  // until `fail` is called.
  platform.rules.unshift({ method: 'POST', path: messages, status: 0, until: new Promise<void>((cut) => (fail = cut)) })
  const sent = chat.sendMessage({ content: 'Bis gleich', ...target })
  show(false)
  // "Und" is gone because sending "Bis gleich" emptied the field. The new message has only just
  // left, so it does not count as stuck and joins the draft once it has failed.
  expect(readDrafts(7)).toEqual({ 1012: 'Wichtig' })
  fail()
  await sent
  await expect.poll(() => readDrafts(7)).toEqual({ 1012: 'Wichtig\nBis gleich' })
  platform.rules.length = 0
  await chat.resendPendingMessage({ uuid: pending()[0]!.uuid, ...target })
  await expect.poll(() => readDrafts(7)).toEqual({ 1012: 'Bis gleich' })
  show(true)
})

it('keeps what hangs in a chat that is closed while nobody sees the page', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  const reply = platform.hold(messages)
  const sending = chat.sendMessage({ content: 'Wichtig', ...target })
  chat.setText(1012, 'Und')
  // Makes the hanging message four seconds old, which is enough for it to count as stuck when the
  // page is hidden, unlike one that was sent just before.
  vi.setSystemTime(Date.now() + 4000)
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(readDrafts(7)).toEqual({ 1012: 'Wichtig\nUnd' })
  platform.channels.find(({ id }) => id === 12)!.is_disabled = true
  reply()
  await sending
  // The store's watcher of the pending list runs after the current tick and writes drafts again
  // while the page is hidden. Waiting for it shows that it neither doubles nor removes the text
  // that was handed back.
  await nextTick()
  expect([pending(), readDrafts(7)]).toEqual([[], { 1012: 'Wichtig\nUnd' }])
})

it('uploads one file after the other, lets texts pass, and can send a cancelled file again', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  const chat = useChatStore()
  const sources = [new AbortController(), new AbortController(), new AbortController()]
  const reply = platform.hold(messages)
  const files = sources.map((source, index) =>
    chat.sendMessage({ content: `${index}.txt`, file: { ...chosen, name: `${index}.txt` }, source, ...target }),
  )
  const progress = () => Object.values(chat.uploadProgress).map((upload) => upload.progress)
  await expect.poll(progress).toEqual([50, 0, 0])
  // This await would never end if texts waited for files, as the first upload is held until
  // `reply` is called.
  await chat.sendMessage({ content: 'Hier kommen sie', ...target })
  sources[1]!.abort()
  expect(pending().map(({ sendFailed = false }) => sendFailed)).toEqual([false, true, false])
  reply()
  await Promise.all(files)
  expect([pending().map(({ content }) => content), chat.uploadProgress]).toEqual([['1.txt'], {}])
  // No `source` is passed on: the old controller stays aborted, and with it the store would return
  // before posting.
  await chat.resendPendingMessage({ ...target, uuid: pending()[0]!.uuid })
  expect(pending()).toEqual([])
  const contents = sent('POST', messages).map((body) => (body as { content: string }).content)
  expect(contents).toEqual(['0.txt', 'Hier kommen sie', '2.txt', '1.txt'])
})

it('keeps unsent texts for their writer, over a reload and through a file that is sent meanwhile', async () => {
  await open(page, { as: 'anna' })
  const chat = useChatStore()
  chat.setText(1012, 'Liebe Eltern')
  chat.setText(1013, 'weg damit')
  chat.setText(1013, '')
  await chat.sendMessage({ content: chosen.name, file: chosen, ...target })

  // A new pinia stands for the reload: the next store starts empty and has to read the texts from
  // the storage.
  setActivePinia(createPinia())
  expect(useChatStore().newMessage).toEqual({ 1012: 'Liebe Eltern' })
  me_id.value = 8
  expect(useChatStore().newMessage).toEqual({})
  me_id.value = 7
  const sending = useChatStore().sendMessage({ content: 'Liebe Eltern', ...target })
  // Typed while the message is on its way. The field was emptied on sending, so the arrival must
  // not empty it once more.
  useChatStore().setText(1012, 'Noch etwas')
  await sending
  expect(useChatStore().newMessage).toEqual({ 1012: 'Noch etwas' })
})

it('drops a text that was sent from another window', async () => {
  await open(page, { as: 'anna' })
  const chat = useChatStore()
  chat.setText(1012, 'Bus um 8')
  chat.setText(1015, 'Danke!')
  const key = Object.keys(localStorage).find((name) => name.endsWith(':1012'))!
  // Browsers send this event to the other windows and not to the one that made the change, so the
  // test sends it itself. A null value means that the entry was removed.
  dispatchEvent(new StorageEvent('storage', { key, newValue: null }))
  expect(chat.newMessage).toEqual({ 1015: 'Danke!' })
})
