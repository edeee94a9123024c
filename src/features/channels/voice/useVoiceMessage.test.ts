/*
 * Checks that leaving the screen during a recording asks first, and that the way is free once the
 * recorder is destroyed.
 */
import { expect, it } from 'vitest'
import { channels, getDetails } from '@/models/chat/channels'
import { open } from '@tests/open'
import { useVoiceMessage } from './useVoiceMessage'

it('asks before a recording is lost with its chat', async () => {
  let voice!: ReturnType<typeof useVoiceMessage>
  const setup = () => {
    voice = useVoiceMessage(() => channels.find(12)!)
    return () => null
  }
  const { screen, user, router } = await open({ setup }, { as: 'anna' })
  await getDetails(12)
  await router.push('/settings')
  void voice.recordingStart()
  // The navigation waits for the answer to the question, so awaiting it here would block the test.
  void router.push('/news')
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  expect(router.currentRoute.value.path).toBe('/settings')
  voice.destroyRecorder()
  await router.push('/news')
  expect(router.currentRoute.value.path).toBe('/news')
})
