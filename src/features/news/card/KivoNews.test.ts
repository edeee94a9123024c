/*
 * Checks a news card: which pictures it shows, whom it names, what its menu offers and what
 * deleting or copying a link leads to. Most cases render one made-up item through `show`; deletion
 * needs the feed around the card, because the item has to leave the list, and so goes through
 * `openNews`. Rights come from two sides, the item's `can` and the properties of the reader's
 * school, and some cases change the latter while the card is open.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { open } from '../../../../tests/support/open'
import * as notices from '@/core/notices/notices'
import { news, type News } from '@/models/news/news'
import KivoNews from '../shared/KivoNews.vue'
import { schools } from '@/models/people/schools'
import { filesOf } from './newsFiles'

const image = (uuid: string) => ({ uuid, name: `${uuid}.png`, type: 'image/png', meta: { uri: `/${uuid}` } })
const base = { id: 5, title: 'Wandertag', content_rendered: '<p>Um acht</p>', updated_at: '2024-11-14 15:00:17' }
const author = { id: 11, type: 'TEACHER', meta: { displayname: 'Ada Brandt' } } as News['user']
const channel = (displayname: string, type = 'CUSTOM') => ({ type, meta: { displayname } }) as News['channels'][number]

/**
 * The item is made while rendering, so not before `open` has been called.
 */
const show = (item: Partial<News>, as = 'ben') =>
  open(
    defineComponent(() => () => h(KivoNews, { news: news.make({ ...base, ...item }) })),
    { as },
  )

it.each([
  ['none but the title picture', ['a'], 'a', [], ['a']],
  ['all pictures with the title picture', ['a', 'b', 'c'], 'b', ['a', 'b', 'c'], ['b', 'a', 'c']],
  ['pictures without a title picture', ['a'], null, ['a'], ['a']],
])('shows small pictures: %s', (_, attached, preview, gallery, set) => {
  // `gallery` keeps the order of the attachments, `set` puts the title picture first: a, b, c with
  // title picture b gives b, a, c. If the only picture is the title picture, the gallery stays
  // empty, or it would appear twice.
  const files = filesOf({ attachments: attached.map(image), preview: preview && image(preview) })
  const names = (list: readonly { uuid: string }[]) => list.map(({ uuid }) => uuid)
  expect([names(files.gallery), names(files.set)]).toEqual([gallery, set])
})

// Of three groups the first is named and the others are counted. A chat bears the name of the
// author here, so the reader's own name is expected instead.
it.each<[string, Partial<News>, string]>([
  ['the team', { is_official: true }, 'Von Team von FENRA Duvozav'],
  ['nobody known', {}, 'Von Unbekannt'],
  ['several groups', { user: author, channels: [channel('7a'), channel('7b'), channel('7c')] }, 'An 7a + 2'],
  ['a conversation', { user: author, channels: [channel('Ada Brandt', 'CHAT')] }, 'An Ben Keller'],
])('names author and readers: %s', async (_, item, text) => {
  const { screen } = await show(item)
  // Line breaks and indentation of the markup are folded into single spaces before the comparison.
  await expect.poll(() => screen.getByRole('article').textContent!.replace(/\s+/g, ' ')).toContain(text)
})

it('offers what the reader may do, and blocking only where the school lets everybody report', async () => {
  // `can` lacks "delete", so no such entry may appear. The author is somebody other than Ben,
  // which reporting and blocking require.
  const { screen, user } = await show({ user: author, can: { update: 1, pin: 1 } })
  await user.click(await screen.findByRole('button', { name: 'Aktionen zu dieser News anzeigen' }))
  await screen.findByRole('menuitem', { name: 'Bearbeiten' })
  const entries = () => screen.getAllByRole('menuitem').map(({ textContent }) => textContent!.trim())
  const usual = ['Fixieren (für alle)', 'Bearbeiten', 'Link kopieren']
  expect(entries()).toEqual([...usual, 'Inhalt melden', 'Person blockieren'])
  // Takes moderation away from Ben's school while the menu is open; the two last entries have to
  // go at once.
  schools.update(3, { properties: {} })
  await expect.poll(entries).toEqual(usual)
})

// The right to pin doesn't bring up a menu by itself. In the hall the item grants nearly
// everything, but rights count for nothing without a signed-in user.
it.each([
  ['a reader who may only pin', 'ben', { pin: 1 }],
  ['a screen in the hall, where nobody is signed in', '', { update: 1, delete: 1, confirm: 1, 'view-statistics': 1 }],
])('offers nothing to %s', async (_, as, can) => {
  const { screen } = await show({ can, is_confirmable: true, has_translations: !as }, as)
  await screen.findByRole('article')
  // The item has no author, so it doesn't count as the reader's own, and Ben could still report it
  // as long as his school allows that.
  schools.update(3, { properties: {} })
  await expect.poll(() => screen.queryByRole('button')).toBeNull()
})

/** The feed, and how to delete a certain item there. */
async function openNews(title: string) {
  const { default: News } = await import('../shared/News.vue')
  const page = await open(News, { as: 'anna' })
  const { screen, user } = page
  const card = (await screen.findByText(title)).closest('article')!
  async function remove() {
    // Looked up within this card, because other cards of the feed may have a menu, too.
    await user.click(card.querySelector<HTMLElement>('.news-menu-button')!)
    await user.click(await screen.findByRole('menuitem', { name: 'Für alle löschen' }))
    await user.click(await screen.findByRole('button', { name: 'Löschen' }))
  }
  return { ...page, remove }
}

it('takes a deleted item off the page, and leaves it when the platform refuses', async () => {
  const { screen, platform, sent, remove } = await openNews('Lesenacht in der Bücherei')
  const { id } = platform.news.find(({ title }) => title === 'Lesenacht in der Bücherei')!
  // Only the first deletion fails, so the second `remove` can show that the item is still
  // deletable.
  platform.rules.push({ method: 'DELETE', path: `/channels/news/${id}`, status: 500, times: 1 })
  await remove()
  // Without waiting for the request, the text would be found simply because nothing has happened
  // yet.
  await expect.poll(() => sent('DELETE', `/channels/news/${id}`)).toHaveLength(1)
  await screen.findByText('Lesenacht in der Bücherei')
  // The first dialog has to be gone, or the next `remove` could meet its button.
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  await remove()
  await expect.poll(() => screen.queryByText('Lesenacht in der Bücherei')).toBeNull()
})

it('takes an item off the page that somebody else has deleted', async () => {
  const { screen, platform, remove } = await openNews('Lesenacht in der Bücherei')
  // The feed still shows the item, while the platform no longer knows it.
  platform.news = platform.news.filter(({ title }) => title !== 'Lesenacht in der Bücherei')
  await remove()
  await expect.poll(() => screen.queryByText('Lesenacht in der Bücherei')).toBeNull()
})

it('says that the link is copied once it is', async () => {
  const { screen, user } = await show({ user: author, can: { update: 1 } })
  const notice = vi.spyOn(notices, 'notice').mockImplementation(() => {})
  const copy = async () => {
    await user.click(await screen.findByRole('button', { name: 'Aktionen zu dieser News anzeigen' }))
    await user.click(await screen.findByRole('menuitem', { name: 'Link kopieren' }))
    // The menu has to close first, or the next round would find the old entry.
    await expect.poll(() => screen.queryByRole('menuitem')).toBeNull()
  }
  // Refuses one copy only. The first round must stay silent, and the second brings the single
  // notice.
  const refusal = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('refused'))
  await copy()
  expect(refusal).toHaveBeenCalledWith(`${location.origin}/news/5`)
  expect(notice).not.toHaveBeenCalled()
  await copy()
  await expect.poll(() => notice.mock.calls).toHaveLength(1)
})
