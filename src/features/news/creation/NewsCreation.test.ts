/*
 * Walks through writing news as an author does: choosing readers, writing the text, adding files
 * and publishing, up to the return to the feed. `write` takes the first steps, and each case then
 * disturbs the rest: refused or lost answers, uploads that fail or hang, drafts, templates, and
 * changes by others. `platform.rules` sets how a request is answered, `platform.hold` keeps it
 * waiting until the returned function is called, and `sent` tells what went out. Several cases
 * turn on one distinction, whether a failed publishing has reached the platform or not, since a
 * repeat must neither double the news nor drop it.
 */
import { expect, it, vi } from 'vitest'
import { RouterView } from 'vue-router'
import { open } from '../../../../tests/support/open'
import { NewsTemplatesApi } from '@/api/NewsTemplatesApi'
import { fiveMinutesAgo } from '@/core/http/platformTime'
import * as notices from '@/core/notices/notices'
import { create, findSent, news, noteAnswered } from '@/models/news/news'
import { keepFormDraft, readFormDraft } from '@/store/formDrafts'

const file = (name: string, type = 'text/plain') => new File(['x'], name, { type })
type Page = Awaited<ReturnType<typeof open>>

async function write({ user, screen }: Page) {
  // another list opens only when the first one is there
  await screen.findByText('Chor')
  // Picks class 7b, which the platform knows as channel 12, and ends on the page with the text.
  // Callers that want to publish still have to press "Weiter" there.
  await user.click(screen.getByRole('button', { name: 'Klassen' }))
  await user.click(await screen.findByRole('checkbox', { name: /Klasse 7b/ }))
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await user.type(await screen.findByRole('textbox', { name: 'Text' }), 'Bitte Turnbeutel mitbringen')
}

it('sends the files in the order of their names, the first picture as title picture', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user, sent } = page
  await write(page)
  const input = document.querySelector<HTMLInputElement>('#upload-input')!
  await user.upload(input, [file('b.txt'), file('A.png', 'image/png'), file('c.png', 'image/png')])
  // Each file goes up in a request of its own.
  await expect.poll(() => sent('POST', '/channels/news/upload')).toHaveLength(3)
  const names = screen.getAllByText(/^(A|b|c)\.(png|txt)$/).map(({ textContent }) => textContent)
  expect(names).toEqual(['A.png', 'b.txt', 'c.png'])
  await screen.findByText('Titelbild')

  const next = screen.getByRole('button', { name: 'Weiter' })
  // Waits until the page lets the author go on, as the uploads may not be settled yet.
  await expect.poll(() => next.ariaDisabled).not.toBe('true')
  await user.click(next)
  // Switched on and off again: the body must then carry `publish_at: null`, not a time left over
  // from the first click.
  await user.click(await screen.findByRole('switch', { name: 'Später veröffentlichen' }))
  await user.click(await screen.findByRole('switch', { name: 'Später veröffentlichen' }))
  await user.click(await screen.findByRole('button', { name: 'Veröffentlichen' }))
  await expect.poll(() => sent('POST', '/channels/news')).toHaveLength(1)
  const [body] = sent('POST', '/channels/news') as { attachments: string[]; preview: string }[]
  // A title left empty is sent as null, not as an empty string.
  expect(body).toMatchObject({ title: null, channels: [12], users: [], publish_at: null, is_notifiable: true })
  expect(body!.attachments).toHaveLength(3)
  // The title picture is named by the same id as the first attachment, A.png, and isn't uploaded a
  // second time.
  expect(body!.preview).toBe(body!.attachments[0])
})

it('leads who looks for parents among the groups to the other lists', async () => {
  const { screen, user } = await open(RouterView, { as: 'anna', at: '/news/create' })
  await screen.findByText('Chor')
  await user.type(screen.getByRole('searchbox'), 'Eltern')
  // The search finds nothing among the groups, but the hint has to appear and the parents have to
  // be found in the other list without typing the word again.
  await screen.findAllByText(/Unter „Indiv. Gruppen“ wurde nichts gefunden/)
  await user.click(screen.getByRole('button', { name: 'Klassen' }))
  await screen.findByRole('checkbox', { name: /Eltern 7b/ })
})

it('keeps what was written when the platform refuses it, and sends it again when asked', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user, platform, router, sent } = page
  // A plain refusal: the news isn't stored, so the second click has to send it in full.
  platform.rules.push({ method: 'POST', path: '/channels/news', status: 500, times: 1 })
  await write(page)
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await user.click(await screen.findByRole('button', { name: 'Veröffentlichen' }))
  await expect.poll(() => sent('POST', '/channels/news')).toHaveLength(1)
  await user.click(await screen.findByRole('button', { name: 'Veröffentlichen' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  // Compares with the newest item of the platform, to see that the text survived the refusal.
  expect(platform.news.at(-1)!.content).toBe('Bitte Turnbeutel mitbringen')
})

it('still has the text of a page that a phone has ended, until its author gives it up', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/more' })
  const { screen, user, router } = page
  // Has to be there before the form opens, which takes it up as its first text. What `write` types
  // is then added behind it.
  keepFormDraft('news', 'words', { title: null, content: 'Morgen: ' })
  await router.push('/news/create')
  await write(page)
  expect(await screen.findByRole('textbox', { name: 'Text' })).toHaveProperty(
    'value',
    'Morgen: Bitte Turnbeutel mitbringen',
  )
  // The draft grows with the typing, so that a page ended at this point loses nothing.
  expect(readFormDraft('news', 'words')).toMatchObject({ content: 'Morgen: Bitte Turnbeutel mitbringen' })

  await user.click(screen.getByRole('button', { name: 'Abbrechen' }))
  await user.click(await screen.findByRole('button', { name: 'Verwerfen' }))
  // Discarding clears the draft as well, or the next form would begin with the text just given up.
  await expect.poll(() => readFormDraft('news', 'words')).toBeUndefined()
})

/** The platform has the news, but their author does not hear of it. Answers with the button for another try. */
async function publishUnheard(page: Page) {
  const { screen, user, platform } = page
  // `arrives` makes the difference to a refusal: the news is stored, while the author sees only a
  // broken connection.
  platform.rules.push({ method: 'POST', path: '/channels/news', status: 0, arrives: true, times: 1 })
  await write(page)
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  const publish = () => screen.findByRole('button', { name: 'Veröffentlichen' })
  await user.click(await publish())
  // The button is free again once the failed attempt is over. A finder is returned instead of the
  // element, because callers may leave the page and come back in between.
  await expect.poll(async () => (await publish()).ariaDisabled).not.toBe('true')
  return publish
}

it.each([
  ['as it was', ''],
  ['with what its author has added since', ' und Sportschuhe'],
])('publishes a news item once after a lost answer, %s', async (_, more) => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user, platform, router, sent } = page
  const publish = await publishUnheard(page)
  // Goes back to the text and adds to it, so that the second try differs from what the platform
  // already has.
  if (more) {
    router.back()
    await user.type(await screen.findByRole('textbox', { name: 'Text' }), more)
    await user.click(screen.getByRole('button', { name: 'Weiter' }))
  }
  await user.click(await publish())
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  // One POST in both cases: the second try has to recognise the stored item instead of creating
  // another. The added words must nevertheless reach that item.
  expect(sent('POST', '/channels/news')).toHaveLength(1)
  expect(platform.news.at(-1)!.content).toBe(`Bitte Turnbeutel mitbringen${more}`)
})

it('publishes news for other readers, too, when their author has chosen those after a lost answer', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user, platform, router } = page
  const publish = await publishUnheard(page)
  // Adds channel 13 to channel 12, so the stored item no longer has the readers that are now
  // wanted.
  await router.push({ name: 'news-create-channel-selection' })
  await user.click(await screen.findByRole('button', { name: 'Klassen' }))
  await user.click(await screen.findByRole('checkbox', { name: /Eltern 7b/ }))
  await router.push({ name: 'news-create-finish' })
  // This time nothing arrives. The third click must not mistake the first item, which went to
  // channel 12 alone, for this one.
  platform.rules.push({ method: 'POST', path: '/channels/news', status: 0, times: 1 })
  await user.click(await publish())
  await expect.poll(async () => (await publish()).ariaDisabled).not.toBe('true')
  await user.click(await publish())
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  // Two items are right here: the one of the lost answer and the one for both channels.
  expect(platform.news.slice(-2).map(({ channel_ids }) => channel_ids)).toEqual([[12], [13, 12]])
})

it('publishes again what other readers have got before, when the platform has failed at first', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user, platform, router, sent } = page
  // The same words from the same author, but for channel 13. A search that compared the text alone
  // would take this item for the failed one and send nothing more.
  await create({ content: 'Bitte Turnbeutel mitbringen', channels: ['13'] })
  platform.rules.push({ method: 'POST', path: '/channels/news', status: 503, times: 1 })
  await write(page)
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  const publish = await screen.findByRole('button', { name: 'Veröffentlichen' })
  await user.click(publish)
  await expect.poll(() => publish.ariaDisabled).not.toBe('true')
  await user.click(publish)
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  // The item created above, the refused attempt and its repeat make three.
  expect(sent('POST', '/channels/news')).toHaveLength(3)
})

it('takes no news that had its answer for one whose answer was lost', async () => {
  await open(RouterView, { as: 'anna' })
  const item = { title: null, content: 'Bitte im Sekretariat melden', publish_at: null, channels: [] }
  // Marked as answered, this item can't be the one whose answer is missing, although its text is
  // the same and it is recent enough.
  noteAnswered(await create({ ...item, users: [9] }))
  expect(await findSent({ ...item, users: [8] }, fiveMinutesAgo())).toBeUndefined()
})

it('changes stored news from their text on, and keeps their readers', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news' })
  const { screen, user, platform, router } = page
  await screen.findByText('Elternabend der 7b')
  const item = platform.news.find(({ title }) => title === 'Elternabend der 7b')!
  // Makes sure that the item is in the store before the form is opened for it.
  expect(news.find(item.id)).toBeDefined()
  await router.push({ name: 'news-create-channel-selection', params: { type: 'edit', id: item.id } })

  // The title is there at once, although the route is named after the choice of channels: editing
  // skips that step.
  const title = await screen.findByRole('textbox', { name: 'Titel' })
  await user.clear(title)
  await user.type(title, 'Elternabend verschoben')
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
  // `item` is the platform's own object, so it shows what was saved. Channel and file have to
  // stay, though the author touched neither.
  expect(item).toMatchObject({ title: 'Elternabend verschoben', channel_ids: [13], file_ids: [3] })
})

it('keeps a published survey and its votes until its removal is saved', async () => {
  const { screen, user, platform, router, sent } = await open(RouterView, { as: 'ada', at: '/news' })
  await screen.findByText('Schulfest: Wer hilft mit?')
  const item = platform.news.find(({ title }) => title === 'Schulfest: Wer hilft mit?')!
  await router.push({ name: 'news-create-channel-selection', params: { type: 'edit', id: item.id } })
  await screen.findByRole('textbox', { name: 'Titel' })
  await user.click(await screen.findByRole('button', { name: 'Aktionen zu dieser Umfrage anzeigen' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Löschen' }))
  // The offer to add a survey shows that the form has dropped it, while the platform must not have
  // heard of that yet.
  await screen.findByRole('button', { name: 'Umfrage hinzufügen' })
  expect(sent('DELETE', '/channels/surveys/2')).toHaveLength(0)

  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  // The deletion goes out with saving. Before that, an author who gives up editing would lose the
  // votes for nothing.
  await expect.poll(() => sent('DELETE', '/channels/surveys/2')).toHaveLength(1)
  expect(item.survey_id).toBeNull()
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
})

it('leaves the survey as somebody else has changed it meanwhile', async () => {
  const { screen, user, platform, router } = await open(RouterView, { as: 'ada', at: '/news' })
  await screen.findByText('Schulfest: Wer hilft mit?')
  const item = platform.news.find(({ title }) => title === 'Schulfest: Wer hilft mit?')!
  await router.push({ name: 'news-create-channel-selection', params: { type: 'edit', id: item.id } })
  await user.type(await screen.findByRole('textbox', { name: 'Titel' }), '!')
  // Another survey takes the place of the old one on the platform while the form still holds what
  // it loaded.
  const other = platform.surveys.find(({ id, is_form }) => is_form && id !== item.survey_id)!
  item.survey_id = other.id

  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  await expect.poll(() => item.title).toBe('Schulfest: Wer hilft mit?!')
  // Saving a new title must not put the old survey back, as the author didn't change it.
  expect(item.survey_id).toBe(other.id)
})

it('asks before a template replaces what the author has written', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user } = page
  // Stored before the form asks for templates, so that the list has something to offer.
  await NewsTemplatesApi.postNewsTemplates({ title: 'Wandertag', content: 'Treffpunkt ist der Hof' })
  await write(page)
  const words = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Text' }).value
  const take = async () => user.click(await screen.findByRole('button', { name: /^Wandertag/ }))
  await user.click(screen.getByRole('button', { name: 'Vorlagen' }))
  await take()
  await screen.findByText('Text ersetzen?')
  // The form has a button "Abbrechen" of its own; the one of the dialog comes last in the
  // document.
  await user.click(screen.getAllByRole('button', { name: 'Abbrechen' }).at(-1)!)
  // Cancelling leaves the text alone, and the same template can be chosen again right away.
  expect(words()).toBe('Bitte Turnbeutel mitbringen')
  await take()
  await user.click(await screen.findByRole('button', { name: 'Ersetzen' }))
  await expect.poll(words).toBe('Treffpunkt ist der Hof')
})

it('publishes nothing without a file that got lost while the author went on', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user, platform, router, sent } = page
  await write(page)
  // The upload hangs until `refuse()` is called and then fails with 422, so the author can be on
  // the last page by then.
  const refuse = platform.hold('/channels/news/upload', { status: 422 })
  await user.upload(document.querySelector<HTMLInputElement>('#upload-input')!, file('Packliste.txt'))
  await expect.poll(() => sent('POST', '/channels/news/upload')).toHaveLength(1)
  // as by the browser's own button
  await router.push({ name: 'news-create-finish' })
  const notice = vi.spyOn(notices, 'notice').mockImplementation(() => {})
  // Pressed while the file is still on its way, so publishing has to wait for the outcome.
  await user.click(await screen.findByRole('button', { name: 'Veröffentlichen' }))
  refuse()
  await expect.poll(() => notice.mock.calls.at(-1)).toMatchObject([{ type: 'error' }])
  // The news must not go out without the file its author believes to be in it.
  expect(sent('POST', '/channels/news')).toEqual([])
})

it('publishes with a file whose way was broken off, as soon as the line is back', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user, platform, router, sent } = page
  await write(page)
  // Status 0 stands for a broken connection, not for a refusal. The file is sent again and ends up
  // in the news.
  platform.rules.push({ path: '/channels/news/upload', status: 0, times: 1 })
  await user.upload(document.querySelector<HTMLInputElement>('#upload-input')!, file('Packliste.txt'))
  await router.push({ name: 'news-create-finish' })
  await user.click(await screen.findByRole('button', { name: 'Veröffentlichen' }))
  await expect.poll(() => sent('POST', '/channels/news')).toMatchObject([{ attachments: [expect.any(String)] }])
})

it('asks before the back button or "Cancel" loses what was written, and leaves no form behind', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/more' })
  const { screen, user, router } = page
  const at = () => router.currentRoute.value.name
  await router.push('/news/create')
  await write(page)
  // From the text back to the readers nothing is lost, so no question comes. The next step back
  // would leave the form, and there it asks.
  router.back()
  await expect.poll(at).toBe('news-create-channel-selection')
  router.back()
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  // Going on after the question brings back the text as it was.
  expect((await screen.findByRole<HTMLTextAreaElement>('textbox', { name: 'Text' })).value).toMatch(/^Bitte/)

  await user.click(screen.getByRole('button', { name: 'Abbrechen' }))
  await user.click(await screen.findByRole('button', { name: 'Verwerfen' }))
  await expect.poll(at).toBe('feed')
  // The step back from the feed leads to the page before the form, so the form's own entries must
  // be gone from the history.
  router.back()
  await expect.poll(at).toBe('more')
})

it('cannot be left while the news is on its way, but sends nothing if the author turns back before', async () => {
  const page = await open(RouterView, { as: 'anna', at: '/news/create' })
  const { screen, user, platform, router, sent } = page
  const publish = async () => user.click(await screen.findByRole('button', { name: 'Veröffentlichen' }))
  await write(page)
  // Holds the upload, which gives a moment between pressing "Veröffentlichen" and the sending of
  // the news.
  const upload = platform.hold('/channels/news/upload')
  await user.upload(document.querySelector<HTMLInputElement>('#upload-input')!, file('Packliste.txt'))
  await router.push({ name: 'news-create-finish' })
  await publish()
  router.back()
  await screen.findByRole('textbox', { name: 'Text' })
  upload()
  // Once the upload has settled, a publishing that was still waiting would go out. Checking
  // earlier would prove nothing.
  await expect.poll(() => screen.getByRole('button', { name: 'Weiter' }).ariaDisabled).not.toBe('true')
  expect(sent('POST', '/channels/news')).toEqual([])

  const arrive = platform.hold('/channels/news')
  await user.click(screen.getByRole('button', { name: 'Weiter' }))
  await publish()
  // From here on the request is out, and leaving would hide from the author how it ends. Neither
  // "Abbrechen" nor another route may lead away.
  await expect.poll(() => sent('POST', '/channels/news')).toHaveLength(1)
  await user.click(screen.getByRole('button', { name: 'Abbrechen' }))
  await router.push({ name: 'feed' })
  expect(router.currentRoute.value.name).toBe('news-create-finish')
  // With the answer the form lets go and moves to the feed by itself.
  arrive()
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
})
