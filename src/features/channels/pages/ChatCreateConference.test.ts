import { expect, it } from 'vitest'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }

it('leaves people where they have gone while a video conference was being started', async () => {
  const { screen, user, platform, router, sent } = await open(page, { as: 'anna' })
  await router.push('/channels/12/edit')
  await router.push('/channels/12/start-conference')
  const reply = platform.hold('/channels/12/conferences')
  await user.type(await screen.findByRole('textbox'), 'Elternabend{Enter}')
  await expect.poll(() => sent('POST', '/channels/12/conferences')).toHaveLength(1)
  await router.push('/channels/15/edit')
  reply()
  await new Promise((passed) => setTimeout(passed, 300))
  expect(router.currentRoute.value.path).toBe('/channels/15/edit')
})
