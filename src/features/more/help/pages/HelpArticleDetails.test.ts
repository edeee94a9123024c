/*
 * Opens an article of the help and follows it through votes, links to other articles and failures.
 * Rules on the simulated platform make single requests fail or come late, and the headings tell
 * which article is shown. Both tests start at article 103.
 */
import { expect, it } from 'vitest'
import { schools } from '@/models/people/schools'
import { open } from '@tests/open'
import HelpArticleDetails from './HelpArticleDetails.vue'

const path = '/services/support/faq/article'
const at = '/help/article-details?category=0&article=103'

it('takes one vote, also when others follow, and leads to the support with the article', async () => {
  const { screen, user, platform, sent, router } = await open(HelpArticleDetails, { as: 'anna', at })
  await screen.findByRole('heading', { name: 'Es kommen keine Benachrichtigungen mehr an' })
  // The first vote fails, which must free the button again; the second press is the one that
  // counts.
  platform.rules.push({ path: `${path}/103/upvote`, status: 500, times: 1 })
  await user.click(screen.getByRole('button', { name: 'Ja' }))
  await expect.poll(() => screen.getByRole<HTMLButtonElement>('button', { name: 'Ja' }).disabled).toBe(false)
  await user.click(screen.getByRole('button', { name: 'Ja' }))
  await expect.poll(() => screen.queryByText('War dieser Text hilfreich?')).toBeNull()
  // The refused vote and the accepted one.
  expect(sent('PUT', `${path}/103/upvote`)).toHaveLength(2)

  await user.click(screen.getByRole('button', { name: 'Benachrichtigungen auf dem Handy erlauben' }))
  await screen.findByRole('heading', { name: 'Benachrichtigungen auf dem Handy erlauben' })
  expect(router.currentRoute.value.query).toEqual({ category: '0', article: '102' })
  // The vote for 103 also silences the question under the next article.
  expect(screen.queryByText('War dieser Text hilfreich?')).toBeNull()

  const support = screen.getByRole('link', { name: 'Support kontaktieren' })
  const { searchParams } = new URL(support.getAttribute('href')!, location.origin)
  expect(Object.fromEntries(searchParams)).toEqual({
    code: 'https://hilfe.kivo.example/benachrichtigungen-erlauben',
    category: 'Benachrichtigungen',
  })
  // The link to the support depends on the properties of the school, and goes while the page stays
  // open.
  schools.update(3, { properties: {} })
  await expect.poll(() => screen.queryByRole('link', { name: 'Support kontaktieren' })).toBeNull()
})

it('shows the article of the address, however late another one arrives, and tells when it fails', async () => {
  const { screen, platform, router, sent } = await open(HelpArticleDetails, { as: 'anna', at })
  await screen.findByRole('heading', { name: 'Es kommen keine Benachrichtigungen mehr an' })
  const show = (article: number) => router.push({ name: 'help-article-details', query: { category: '0', article } })
  // Article 101 is held up so that 102, asked for later, overtakes it.
  platform.rules.push({ path: `${path}/101`, delay: 300 }, { path: `${path}/131`, status: 500 })
  await show(101)
  await show(102)
  await expect.poll(() => sent('GET', `${path}/102`)).toHaveLength(1)
  // Longer than the delay of 101: by now its answer has come and would have replaced the heading
  // of 102 if it were taken.
  await new Promise((passed) => setTimeout(passed, 500))
  await screen.findByRole('heading', { name: 'Benachrichtigungen auf dem Handy erlauben' })

  await show(131)
  await screen.findByText('Das konnten wir nicht laden')
  // what was there before stays
  await screen.findByRole('heading', { name: 'Benachrichtigungen auf dem Handy erlauben' })
})
