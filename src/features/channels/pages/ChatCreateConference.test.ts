/*
 * Fills in the form that starts a video conference and checks the requests it sends, the name it
 * builds and where people are afterwards. Held or failing answers of the simulated platform stand
 * for slow and broken starts.
 */
import { expect, it } from 'vitest'
import { ChannelsApi } from '@/api/ChannelsApi'
import { fetchByChannel } from '@/models/chat/message'
import { useSchoolBrandingStore } from '@/store/session/schoolBranding'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }

it('leaves people where they have gone while a video conference was being started', async () => {
  const { screen, user, platform, router, sent } = await open(page, { as: 'anna' })
  await router.push('/channels/12/edit')
  await router.push('/channels/12/start-conference')
  // Held back before the form is sent, so the answer comes only when reply() is called, after the
  // move to channel 15.
  const reply = platform.hold('/channels/12/conferences')
  await user.type(await screen.findByRole('textbox'), 'Elternabend{Enter}')
  await expect.poll(() => sent('POST', '/channels/12/conferences')).toHaveLength(1)
  await router.push('/channels/15/edit')
  reply()
  // Staying put gives nothing to poll for, so a fixed wait leaves a late redirect time to happen.
  await new Promise((passed) => setTimeout(passed, 300))
  expect(router.currentRoute.value.path).toBe('/channels/15/edit')
})

it.each([
  ['FENRA', 'FENRA Duvozav - Elternabend'],
  ['DRUX', 'Elternabend'], // has no name of its own
])('puts the name that the edition %s has before that of a conference', async (edition, name) => {
  const { screen, user, router, sent } = await open(page, { as: 'anna' })
  useSchoolBrandingStore().setBranding({ app_branding: edition })
  await router.push('/channels/12/start-conference')
  await user.type(await screen.findByRole('textbox'), 'Elternabend{Enter}')
  await expect.poll(() => sent('POST', '/channels/12/conferences')).toMatchObject([{ name }])
})

it('starts a second conference of the same name after a failure of the platform', async () => {
  const { screen, user, platform, router, sent } = await open(page, { as: 'anna' })
  const path = '/channels/12/conferences'
  // This direct call is the first of the three requests counted below, and has the full name that
  // the form makes of "Elternabend".
  await ChannelsApi.postChannelsByIdConferences(12, { name: 'FENRA Duvozav - Elternabend', expires_at: 15 })
  await fetchByChannel(1012, 1)
  // Added after the direct call and limited to one use, so it hits just the first attempt of the
  // form.
  platform.rules.push({ method: 'POST', path, status: 503, times: 1 })
  await router.push('/channels/12/edit')
  await router.push('/channels/12/start-conference')
  const name = await screen.findByRole('textbox')
  await user.type(name, 'Elternabend{Enter}')
  await expect.poll(() => sent('POST', path)).toHaveLength(2)
  await expect.poll(() => document.querySelector('[aria-busy=true]')).toBeNull()
  await user.type(name, '{Enter}')
  // One direct call, one failure and one retry make 3. Taking the older conference of that name
  // for the result would leave it at 2.
  await expect.poll(() => sent('POST', path)).toHaveLength(3)
})
