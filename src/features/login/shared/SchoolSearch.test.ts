/*
 * Plays somebody who looks for a school, from typing a keyword to the page that a found school
 * leads to. Each test opens the application at an address or mounts the search alone, acts through
 * the page, and then checks what is shown or which requests the platform has received. Held
 * answers and rules on `platform` bring about late and failing replies.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import SchoolSearch from './SchoolSearch.vue'

const page = { template: '<RouterView />' }

it('shows what belongs to the last keyword, whichever answer comes last', async () => {
  const { screen, user, platform, sent } = await open(page, { at: '/select-school' })
  const field = screen.getByRole('searchbox')
  await user.type(field, 'go{Enter}')
  // Two characters are below the minimum of three, so nothing is sent. The text stays in the
  // field, and the next input makes it "goethe".
  expect(sent('GET', '/leads')).toEqual([])

  // Holds back the answer for "goethe" until `first()` is called, while the one for "schiller"
  // gets through.
  const first = platform.hold('/leads')
  await user.type(field, 'ethe{Enter}')
  await user.clear(field)
  await user.type(field, 'schiller{Enter}')
  await screen.findByText('Schillerschule')
  first()
  // That something does not appear cannot be awaited, so the late answer gets 100 ms to do harm.
  await new Promise((passed) => setTimeout(passed, 100))
  expect(screen.queryByText('Goethe-Schule')).toBe(null)

  const last = platform.hold('/leads')
  // Enter asks for "schiller" once more. The field is emptied before the answer comes, which must
  // not fill the list again.
  await user.type(field, '{Enter}')
  await user.clear(field)
  await expect.poll(() => screen.queryByText('Schillerschule')).toBe(null)
  last()
  await new Promise((passed) => setTimeout(passed, 100))
  expect(screen.queryByText('Schillerschule')).toBe(null)
})

it('says that a search has failed, and searches again', async () => {
  const { screen, user, platform } = await open(page, { at: '/select-school' })
  // The rule holds for one request, so the second search gets a proper answer.
  platform.rules.push({ path: '/leads', status: 500, times: 1 })
  await user.type(screen.getByRole('searchbox'), 'goethe{Enter}')
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  await screen.findByText('Goethe-Schule')
  expect(screen.queryByRole('button', { name: 'Neu laden' })).toBe(null)
})

it('opens a mail that asks for what we need to know of a school that is not found', async () => {
  const { screen, user } = await open(page, { at: '/select-school' })
  await user.type(screen.getByRole('searchbox'), 'hogwarts{Enter}')
  const mail = await screen.findByRole('link', { name: 'schreiben Sie uns' })
  // With the `s` flag the dots also match the line breaks of the body, and `$` demands that the
  // mail ends with the open question.
  expect(decodeURIComponent(mail.getAttribute('href')!)).toMatch(
    /^mailto:[^?]+\?subject=.+&body=Hallo .+Postleitzahl:$/s,
  )
})

it.each([
  ['goethe', 'Goethe-Schule', 'login-sign-in'],
  ['kassel', 'Schillerschule', 'marketing-user-type'],
])('finds %s from the address and leads from %s to %s', async (keyword, name, route) => {
  const { screen, user, router } = await open(page, { at: `/select-school?keyword=${keyword}` })
  await user.click(await screen.findByRole('button', { name: new RegExp(name) }))
  await expect.poll(() => router.currentRoute.value.name).toBe(route)
})

it.each([
  ['olga', 1],
  ['ada', 0],
])('lets %s synchronise the sales records if she works with them', async (as, requests) => {
  const search = { components: { SchoolSearch }, template: '<SchoolSearch show-sync />' }
  const { screen, user, sent } = await open(search, { as })
  // `queryAllByRole` gives an empty list where there is no button, so for ada the loop clicks
  // nothing and no request follows.
  for (const button of screen.queryAllByRole('button', { name: /Sync/ })) await user.click(button)
  await expect.poll(() => sent('PUT', '/leads/manual-sync')).toHaveLength(requests)
})
