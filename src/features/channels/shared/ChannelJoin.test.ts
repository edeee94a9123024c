/*
 * Joins groups by code, once with the component alone and once within the list it belongs to. The
 * school's channels property, "1" or "0", decides which screen follows.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import { open } from '@tests/open'
import { mySchool } from '@/models/people/me'
import { schools } from '@/models/people/schools'
import ChannelJoin from './ChannelJoin.vue'

it.each([
  ['1', 'channel-single-chat', 0],
  ['0', 'lite-channels', 1],
])('joins a group by its code, at a school with channels=%s', async (channels, screenAfter, closed) => {
  const close = vi.fn()
  const { screen, user, router, platform, sent } = await open(() => h(ChannelJoin, { onClose: close }), { as: 'anna' })
  schools.insertOrUpdate({ id: mySchool.value!.id, properties: { channels } })
  // Fails once, so the first attempt must leave the person where he was.
  platform.rules.push({ path: '/channels/join-by-code', status: 400, times: 1 })

  await user.type(screen.getByLabelText('Zugangscode eingeben'), 'abc{Enter}')
  await expect.poll(() => sent('POST', '/channels/join-by-code')).toEqual([{ code: 'abc' }])
  expect(router.currentRoute.value.path).toBe('/nowhere')

  platform.rules = [
    { path: '/channels/join-by-code', status: 200, body: { status: 'SUCCESS', data: { id: 12 }, meta: {} } },
  ]
  // Nothing is typed again: the code has to be still in the field after the failure.
  await user.click(await screen.findByRole('button', { name: 'Beitreten' }))
  await expect.poll(() => router.currentRoute.value.name).toBe(screenAfter)
  // Only the school with "0" expects a call of onClose; with "1" the app just moves on to the
  // chat.
  expect(close).toHaveBeenCalledTimes(closed)
})

it('shows the group that somebody has joined in his list', async () => {
  const { screen, user, platform } = await open(RouterView, { as: 'rolf', at: '/more/channels' })
  schools.update(mySchool.value!.id, { properties: { channels: '0' } })
  platform.channels.find(({ name }) => name === 'Chor')!.code = 'LALALA'
  await user.click(await screen.findByText('Gruppe mit Code beitreten'))
  // Shows that the group was not listed before, so finding it later is due to the code.
  expect(screen.queryByText('Chor')).toBeNull()
  await user.type(await screen.findByLabelText('Zugangscode eingeben'), 'LALALA{Enter}')
  await screen.findByText('Chor')
})
