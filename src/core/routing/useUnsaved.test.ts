/*
 * Mounts a form that claims unsaved changes and leads past its guard twice: signed in, the
 * question appears and cancelling keeps the screen; signed out, the way to the login is free.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { t } from '@/core/text/texts'
import { useRootStore } from '@/store/session/root'
import { useUnsaved } from './useUnsaved'

const form = {
  setup() {
    useUnsaved({ hasChanges: () => true, isSaving: () => false, keeps: () => false })
    return () => null
  },
}

it('asks before a shortcut to the public help loses what somebody writes, and lets go whoever is signed out', async () => {
  const { router, screen, user } = await open(form, { as: 'anna', at: '/more' })
  // Not awaited yet, because the push stays pending until the question is answered.
  const left = router.push({ name: 'login-start-help' })
  await user.click(await screen.findByRole('button', { name: t('calendar.event_creation.close_modal.cancel') }))
  await left
  expect(router.currentRoute.value.name).toBe('more')

  useRootStore().setToken({ authToken: null })
  await router.push('/goethe/login')
  expect(router.currentRoute.value.name).toBe('login-sign-in')
})
