/*
 * Checks that a provider's link loses its picture when the icon fails to load.
 */
import { fireEvent } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { h } from 'vue'
import { open } from '@tests/open'
import ProviderButtons from './ProviderButtons.vue'

it('shows no torn picture for a provider whose icon is not there', async () => {
  const providers = [{ description_name: 'Landesportal', uri: 'https://id.example/?a=b', provider_icon: 'portal' }]
  const { screen } = await open({ render: () => h(ProviderButtons, { providers }) }, { at: '/goethe/login' })
  const button = screen.getByRole('link', { name: /Landesportal/ })
  // The error is fired by hand, so the test does not depend on whether or when an image is really
  // requested.
  fireEvent.error(button.querySelector('img')!)
  await expect.poll(() => button.querySelector('img')).toBeNull()
})
