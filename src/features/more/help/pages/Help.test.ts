/*
 * Searches the start page of the help without a user, opens what was found, and then spoils the
 * search until nothing matches.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import Help from './Help.vue'

const nothing = /^Nichts zu/

it('finds articles by what they say, for visitors too', async () => {
  const { screen, user, router } = await open(Help, { at: '/help/start' })
  await screen.findByRole('button', { name: 'Chats und Gruppen' })
  expect(screen.queryByText('Suchergebnisse')).toBeNull()

  const search = screen.getByRole('searchbox')
  // These words are not in the title of the article found below.
  await user.type(search, 'halb geschrieben')
  const article = await screen.findByRole('button', { name: 'Eine Nachricht wurde nicht gesendet' })
  // no topic has such a name, and still something was found
  expect([screen.queryByText('Themen'), screen.queryByText(nothing)]).toEqual([null, null])
  await user.click(article)
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/help/article-details?category=0&article=112')

  // Goes behind what is still in the field, so "halb geschrieben xyz" is looked for.
  await user.type(search, ' xyz')
  expect(await screen.findAllByText(nothing)).not.toHaveLength(0)
})
