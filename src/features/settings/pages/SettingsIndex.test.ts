/*
 * Checks what the settings menu offers a pupil and a parent, and that each request or link depends
 * on their role and school.
 */
import { expect, it } from 'vitest'
import { schools } from '@/models/people/schools'
import { open } from '@tests/open'
import SettingsIndex from './SettingsIndex.vue'

it('shows the code for parents where pupils hand it on, and asks nowhere else for it', async () => {
  const path = '/users/8/parents/pending'
  const { screen, sent, platform } = await open(SettingsIndex, { as: 'ben' })
  await screen.findByRole('link', { name: /Sicherheit/ })
  // The link awaited above shows that the menu is drawn, so a request made along with it would
  // have been recorded.
  expect(sent('GET', path)).toEqual([])
  platform.person(22)!.children.push({ id: 8, relation: null })
  // Changing the school in the local store is enough: the open page then asks for the code without
  // being mounted again.
  schools.update(3, { properties: { 'ldap.parents': 1 } })
  await screen.findByText(/paula2345678/)
})

it('leads parents to their children and to a code for the other parent, and lets the header ask before it signs out', async () => {
  const { screen, user, router } = await open(SettingsIndex, { as: 'cora', at: '/settings' })
  const addressOf = async (name: RegExp) => (await screen.findByRole('link', { name })).getAttribute('href')
  expect(await addressOf(/Verknüpfte Kinder/)).toBe('/settings/9/family')
  expect(await addressOf(/Elternteil hinzufügen/)).toBe('/settings/9/add-parent')
  await user.click(screen.getByRole('button', { name: 'Abmelden' }))
  // The button only marks the address; the question and the actual sign-out are left to whoever
  // reads that mark.
  await expect.poll(() => router.currentRoute.value.query).toEqual({ logout: 'true' })
})
