import { expect, it } from 'vitest'
import { me_id } from '@/models/people/me'
import { open } from '@tests/open'
import App from './App.vue'

it('offers to try again in the place of any screen when the user could not be loaded', async () => {
  const { screen, user, router, platform } = await open(App, { as: 'anna', at: '/more' })
  me_id.value = null
  await router.push('/news')
  const retry = await screen.findByRole('button', { name: 'Neu laden' })
  expect(platform.received.filter(({ path }) => path.includes('feed'))).toEqual([])
  await user.click(retry)
  await screen.findByText('Schulfest: Wer hilft mit?')
})

it('leads the keyboard to the next screen, also when a key has opened it in the first moment', async () => {
  const { router } = await open(App, { as: 'anna', at: '/more' })
  await router.push('/news')
  await expect.poll(() => document.activeElement?.tagName).toBe('H1')
})
