/*
 * Follows the consent switch of a signed-in user through a refused change, a repeated one and a
 * school without the feature, then opens the same page without a user, where neither the switch
 * nor the data request may appear.
 */
import { expect, it } from 'vitest'
import { me } from '@/models/people/me'
import { schools } from '@/models/people/schools'
import { open } from '@tests/open'
import SettingsCopyright from './SettingsCopyright.vue'

it('shows the consent that the platform has stored, also after a refusal', async () => {
  const { screen, user, platform, sent } = await open(SettingsCopyright, { as: 'anna' })
  const path = '/users/7/change-statistics'
  // The rule holds for one request, so the first PUT is refused and the second click, on the same
  // path, gets through.
  platform.rules.push({ path, status: 500, times: 1 })
  const consent = screen.getByRole<HTMLInputElement>('switch', { name: /Den Entwicklern helfen/ })
  await user.click(consent)
  await expect.poll(() => sent('PUT', path)).toEqual([{ is_trackable: true }])
  await expect.poll(() => consent.checked).toBe(false)
  await user.click(consent)
  await expect.poll(() => me.value?.is_trackable).toBe(true)
  expect(consent.checked).toBe(true)

  // Empty properties take the feature from the school while the page stays open.
  schools.update(3, { properties: {} })
  await screen.findByText('Diese Funktion ist für Ihre Einrichtung ausgeschaltet')
  expect(consent.disabled).toBe(true)
})

it('has nothing to decide for a visitor', async () => {
  const { screen } = await open(SettingsCopyright)
  screen.getByRole('link', { name: 'Account jetzt aktivieren' })
  expect(screen.queryByRole('switch')).toBeNull()
  expect(screen.queryByRole('button', { name: 'Meine Daten anfordern' })).toBeNull()
})
