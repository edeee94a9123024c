/*
 * Draws one chat message at a time and checks what its reader can see and do: the entries of its
 * menu, copying, knocks, news, surveys and link previews. `show` lays the fields of a case over a
 * plain text that somebody else has written and opens the bubble as one signed-in user. The rights
 * on the message travel in its fields, those on the channel in `can`. What is expected is looked
 * up by role and German label, so a changed text in the app can break a case here.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { files } from '@/models/cloud/files'
import { open } from '@tests/open'
import { provideComposer } from '../composer/composer'
import KivoMessage from './KivoMessage.vue'
import type { ShownMessage } from './shownMessage'

/**
 * `fields` comes last and wins over the defaults. The raw and the rendered content differ on
 * purpose: only so can the test of copying tell which of the two was taken.
 */
const message = (fields: Partial<ShownMessage>): ShownMessage => ({
  uuid: 'a',
  chat_id: 1012,
  type: 'MESSAGE',
  isMine: false,
  author: 'Ben Keller',
  content: '**Hallo**',
  content_rendered: '<strong>Hallo</strong>',
  created_at: '2024-05-01 10:00:00',
  ...fields,
})
const show = (fields: Partial<ShownMessage>, can = {}, openTwoWaySettings = () => {}) => {
  const chat = defineComponent(() => {
    // The bubble needs a composer from a component above it, so a small parent provides one. Only
    // `openTwoWaySettings` can be watched from outside; the other two do nothing.
    provideComposer({ openTwoWaySettings, replyTo: () => {}, focus: () => {} })
    return () => h(KivoMessage, { message: message(fields), channel: { id: 12, can } })
  })
  return open(chat, { as: 'anna' })
}

const all = { delete: 1, 'view-readers-list': 1 }
/**
 * These rights belong to the survey itself and stand for evaluating and ending it. Alone they give
 * no menu, as the case of somebody else's survey below shows.
 */
const survey = { id: 1, can: { end: 1, results: 1 } }
/**
 * 1048576 bytes are 1024 × 1024, which the download entry has to show as 1.00MB.
 */
const photo = files.make({ uuid: 'f', extension: 'png', size: 1048576, meta: { has_thumbnail: true } })

// The last column is the whole menu in its order. The text of others carries the right to see
// readers and still gets no entry for it, and a voice message cannot be answered although
// `showReplyOption` is set.
it.each([
  [
    'an own text',
    { isMine: true, can: all, showReplyOption: true },
    'Löschen Kopieren Antworten DeepL Nachrichteninfo',
  ],
  ['a text of others', { can: { 'view-readers-list': 1 } }, 'Kopieren DeepL'],
  ['a picture', { type: 'IMAGE', file: photo, showReplyOption: true }, 'Herunterladen (PNG, 1.00MB) Antworten'],
  ['a voice message', { type: 'VOICE', file: photo, showReplyOption: true }, 'Herunterladen (PNG, 1.00MB)'],
  ['a survey to delete', { type: 'SURVEY', can: all, target: survey }, 'Löschen Umfrage auswerten Umfrage beenden'],
])('offers the actions of %s', async (_, fields, actions) => {
  const { screen, user } = await show(fields)
  await user.click(screen.getByRole('button', { name: /^Aktionen/ }))
  const items = (await screen.findAllByRole('menuitem')).map(({ textContent }) => textContent.trim())
  // Comparing the joined labels as a whole also catches an entry too many or a changed order. The
  // translation entry is shortened only to keep the table readable.
  expect(items.join(' ').replace('Mit DeepL übersetzen', 'DeepL')).toBe(actions)
})

// The withdrawn message keeps its full rights, so it is the withdrawal alone that takes the menu
// away.
it.each([
  ['withdrawn', { unset_at: '2024-05-01 10:01:00', can: all }],
  ['a survey of others', { type: 'SURVEY', target: survey }],
  ['on its way', { status: 'pending', isMine: true }],
] as const)('has no menu when it is %s', async (_, fields) => {
  const { screen } = await show(fields)
  expect(screen.queryByRole('button', { name: /^Aktionen/ })).toBeNull()
})

it('copies a text as it was written', async () => {
  const { screen, user } = await show({})
  await user.click(screen.getByRole('button', { name: /^Aktionen/ }))
  await user.click(await screen.findByRole('menuitem', { name: 'Kopieren' }))
  // The clipboard is written asynchronously, hence the poll. The asterisks must still be there.
  await expect.poll(() => navigator.clipboard.readText()).toBe('**Hallo**')
})

it('lets those open the chat who may, when somebody knocks', async () => {
  const knock = { type: 'KNOCK', payload: { request: 'Frage zum <i>Ausflug</i>' }, content_rendered: 'Jemand klopft' }
  const openDialog = vi.fn()
  const { screen, user } = await show(knock, { 'toggle-twoway': 1 }, openDialog)
  // Had the request been drawn as HTML, the tags would be missing from `textContent`. Finding them
  // there shows that it was put in as plain text.
  expect(screen.getByRole('article').textContent).toContain('Frage zum <i>Ausflug</i>')
  await user.click(screen.getByRole('button', { name: 'Chat öffnen' }))
  expect(openDialog).toHaveBeenCalledOnce()
})

it('shows a knock of somebody else to other members as a mere note', async () => {
  const { screen } = await show({ type: 'KNOCK', payload: { request: 'Geheim' }, content_rendered: 'Jemand klopft' })
  // The pattern ends right after the note, so neither the request nor a button may follow it.
  expect(screen.getByRole('article').textContent).toMatch(/^Chatbot schrieb am .*Jemand klopft$/)
})

it('shows the beginning of news that a message carries, and the way to the whole', async () => {
  const content_rendered = '<p>Um acht</p><p>am Tor</p><p>mit Hut</p>'
  const target = { id: 5, title: 'Wandertag', content_rendered, updated_at: '2024-11-14 15:00:17' }
  const { screen } = await show({ type: 'NEWS', target })
  const link = await screen.findByRole('link', { name: 'News anzeigen' })
  expect(link.getAttribute('href')).toMatch(/\/5$/)
  // Two of the three paragraphs are shown. The lookahead fails the match if the third one follows,
  // and the `s` flag lets the dots pass line breaks.
  expect(screen.getByRole('article').textContent).toMatch(/Wandertag.*Um acht.*am Tor(?!.*mit Hut)/s)
})

it('shows a survey in another language where its author allows it', async () => {
  const question = { uuid: 'q', question: 'Wohin?', type: 'single', options: [{ uuid: 'o', name: 'Zoo' }] }
  const target = { id: 1, uuid: 's', questions: [question], has_translations: true, languages: [{ code: 'TR' }] }
  const { screen, user, platform } = await show({ type: 'SURVEY', target })
  const translated = { ...target, questions: [{ ...question, question: 'Nereye?' }] }
  // The rule has to stand before a language is chosen, because that is when the translation is
  // fetched.
  platform.rules.push({ path: '/channels/surveys/1/translate', status: 200, times: 1, body: { data: translated } })
  await user.click(screen.getByRole('button', { name: 'Übersetzung anzeigen' }))
  await user.selectOptions(await screen.findByRole('combobox'), 'Türkisch')
  await screen.findByRole('group', { name: 'Nereye?' })
})

it.each([
  ['https://example.org/', 1],
  ['javascript:alert(1)', 0],
])('previews %s only if it is a page of the web', async (link, count) => {
  const { screen } = await show({ preview: { link, title: 'Wandertag' } })
  expect(screen.queryAllByRole('link', { name: /Wandertag/ })).toHaveLength(count)
})
