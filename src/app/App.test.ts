/*
 * Mounts the whole app at a path and checks the frame around the screens: the retry button, the
 * keyboard focus, the refusal and the icon. What comes late is polled for.
 */
import { expect, it } from 'vitest'
import { refusals } from '@/core/notices/notices'
import { me_id } from '@/models/people/me'
import { open } from '@tests/open'
import App from './App.vue'

it('offers to try again in the place of any screen when the user could not be loaded', async () => {
  // Starting at /more keeps requests for the feed out of the platform's record, so the empty list
  // below shows that /news asked for nothing without a user.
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

it('says once why a page stays closed', async () => {
  const { screen } = await open(App, { as: 'cora', at: '/settings/99999' })
  await screen.findByText(/Das dürfen Sie nicht sehen/)
  // the platform has said so too, by a notice
  expect(refusals.value).toHaveLength(1)
  // A missing toast container would give undefined and fail too; only one that is there and has
  // become empty passes.
  await expect.poll(() => document.querySelector('.toasts--default')?.textContent, { timeout: 2000 }).toBe('')
})

it('shows the icon of the edition alone', async () => {
  localStorage.setItem('app_branding', 'QOZ')
  document.head.innerHTML = '<link rel="icon" href="/favicon.svg" />'
  await open(App, { at: '/select-school' })
  // the pages of earlier tests write theirs too
  const icons = () =>
    new Set(Array.from(document.head.querySelectorAll('link[rel~="icon"]'), ({ outerHTML }) => outerHTML))
  // Equal tags merge in the set, so one entry is left only if the old favicon.svg is gone.
  await expect.poll(icons).toEqual(new Set([expect.stringContaining('/brandings/qoz/favicons/favicon-32x32.png')]))
})
