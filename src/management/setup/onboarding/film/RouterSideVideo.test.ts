/*
 * Puts the component beside a router with three made-up pages and looks after each visit whether
 * the help button and the dialog are there.
 */
import { expect, it } from 'vitest'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'
import { useVideoStore } from '@/store/video'
import { open } from '@tests/open'
import RouterSideVideo from './RouterSideVideo.vue'

const url = 'onboarding.schoolData.video'

it('offers the film of a page, and opens the one that everybody should see', async () => {
  const { screen, user, router } = await open(RouterSideVideo)
  const page = { template: '' }
  for (const [path, video] of Object.entries({ plain: undefined, film: { url }, forced: { url, forceOpen: true } }))
    router.addRoute({ path: `/${path}`, component: page, meta: { isPublic: true, video } })
  const seen = async (path: string) => {
    await router.push(path)
    // A fixed pause and no poll: some answers are that nothing appears, and a poll would take that
    // too early.
    await new Promise((passed) => setTimeout(passed, 50))
    return [screen.queryByRole('button', { name: 'Hilfe' }), screen.queryByRole('dialog')].map(Boolean)
  }
  expect(await seen('/plain')).toEqual([false, false])
  expect(await seen('/film')).toEqual([true, false])
  await user.click(screen.getByRole('button', { name: 'Hilfe' }))
  await screen.findByRole('dialog')
  expect(await seen('/plain')).toEqual([false, false])
  expect(await seen('/forced')).toEqual([true, true])

  await seen('/plain')
  // as a screen does while it opens
  const stop = router.afterEach(() => void (useVideoStore().blockForceOpen = true))
  // The list is worked out from left to right, so the flag is read after the visit: it held back
  // one film and is false again.
  expect([await seen('/forced'), useVideoStore().blockForceOpen]).toEqual([[true, false], false])
  stop()

  useSchoolBrandingStore().setBranding({ app_branding: 'QOZ' })
  expect(await seen('/film')).toEqual([false, false])
})
