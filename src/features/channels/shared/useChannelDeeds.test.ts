/*
 * Checks when a deed is refused before its question, and where leaving a group leads. The first
 * part calls the composable directly, the second goes through the settings screen and the
 * browser's history.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import * as notices from '@/core/notices/notices'
import { channels, getDetails } from '@/models/chat/channels'
import { open } from '@tests/open'
import { useChannelDeeds } from './useChannelDeeds'

it('puts no group away whose content waits for its place in the new year, but brings one back', async () => {
  let deeds!: ReturnType<typeof useChannelDeeds>
  const { screen } = await open(
    defineComponent(() => {
      // The channel is looked up at each call, so the update further down counts for the next ask.
      deeds = useChannelDeeds(() => channels.find(18)!)
      return () => null
    }),
    { as: 'anna' },
  )
  await getDetails(18)
  const notice = vi.spyOn(notices, 'notice')
  await deeds.ask('toggleDisabledGroup')
  expect(notice.mock.lastCall?.[0].text).toContain('Bitte entscheiden Sie zuerst')

  channels.update(18, { is_disabled: true })
  // This ask ends only when its question is answered, which never happens here, so it isn't
  // awaited.
  void deeds.ask('toggleDisabledGroup')
  await screen.findByRole('button', { name: 'Gruppe aktivieren' })
})

it.each([
  ['to the list, which takes its place', ['/more', '/channels/20/edit/settings'], 1],
  ['back to the list', ['/channels', '/channels/20/chat', '/channels/20/edit/settings'], 0],
])('leads out of a group that somebody has left %s', async (_, [first, ...others], steps) => {
  const { screen, user, router } = await open({ template: '<RouterView />' }, { as: 'anna', at: first })
  // The router keeps the place of each entry here. From /more, the settings lie one step further
  // and the list replaces them, which gives 1. From /channels, they lie two steps further and the
  // way leads back to 0.
  const { position } = history.state as { position: number }
  for (const address of others) await router.push(address)
  await user.click(await screen.findByRole('button', { name: 'Gruppe verlassen' }))
  await user.click(await screen.findByRole('button', { name: 'Verlassen' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('channels')
  expect(history.state).toMatchObject({ position: position + steps })
})
