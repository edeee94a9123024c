/*
 * Checks the estimates of saved paper and the mail that quotes them, then uses the start page as a
 * user would. The page tests run against a platform whose replies can be held back and whose
 * received requests can be read, which makes it possible to test late answers and the exact body
 * that is sent.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { allTexts } from '@/core/text/texts'
import { uuid } from '../../../sandbox/records/uuid'
import { mailTo, usage } from './usage'

const counts = (news: number, files: number, student_activation_rate: string) => ({
  news,
  files,
  student_activation_rate,
  messages: 48210,
  channels: 3,
  teacher_activation_rate: '',
  parent_activation_rate: '',
})

// With 213 pupils, 7 news give 7 × 0.08 × 213 = 119.28, so 119 pages, and 13 files give 0.1 × 13 ×
// 0.8 × 213 = 221.52, so 222. An empty rate counts as no pupils.
it.each([
  [counts(10, 25, '120/480'), 'etwa 384 Seiten', 'etwa 960 gedruckte'],
  [counts(7, 13, '7/213'), 'etwa 119 Seiten', 'etwa 222 gedruckte'],
  [counts(7, 13, ''), 'etwa 0 Seiten', 'etwa 0 gedruckte'],
])('estimates the paper that a school saves', async (statistics, news, files) => {
  await allTexts('management')
  const [first, , , last] = usage(statistics)
  expect(first.explanation).toContain(news)
  expect(last.explanation).toContain(files)
  // one mail with all of it
  expect(new URLSearchParams(mailTo(statistics).split('?')[1]).get('body')).toContain(last.explanation)
})

const school = uuid('school', 3)
const start = () => open({ template: '<RouterView />' }, { as: 'ada', at: `/management/${school}/school-stats` })

it('shows the article that was opened last, whichever comes last', async () => {
  const { screen, user, platform } = await start()
  const [first, second] = await screen.findAllByRole('button', { name: 'Weiterlesen' })
  // Holds back the first article's reply until `late` is called, after the second article is on
  // screen.
  const late = platform.hold('/services/support/announcements/200')
  await user.click(first!)
  await user.click(await screen.findByRole('button', { name: /Schließen/ }))
  await expect.poll(() => screen.queryByRole('dialog')).toBe(null)
  await user.click(second!)
  const title = await screen.findByRole('heading', { level: 2, name: /Schulung/ })
  late()
  // The late reply needs a moment to arrive; checking at once would pass even if it replaced the
  // second article.
  await new Promise((passed) => setTimeout(passed, 100))
  expect(title.isConnected).toBe(true)
})

it('sends the schools that were named, without the person who was taken away again', async () => {
  const { screen, user, platform } = await start()
  await user.click(await screen.findByRole('button', { name: 'Weiterempfehlen' }))
  const [school1] = await screen.findAllByPlaceholderText('Name und Ort')
  await user.type(school1!, 'Schillerschule')
  await user.type(screen.getByLabelText('Ansprechperson'), 'Ute')
  await user.click(screen.getByRole('button', { name: 'Eintrag entfernen' }))
  await user.click(screen.getByRole('button', { name: 'Empfehlung senden' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBe(null)
  const { body } = platform.received.find(({ path }) => path.endsWith('/referral'))!
  // The name typed for the person must be gone, but the school's entry stays, with an empty
  // `person`.
  expect(body).toEqual({ referrals: [{ schoolname: 'Schillerschule', person: '' }] })
})
