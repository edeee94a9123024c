/*
 * Opens the start page with the developer routes switched on and changes the environment in both
 * ways, by a button and by a typed name, while spies stand in for the bridge calls.
 */
import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import { nativeBridge } from '@/native/bridge/nativeBridge'

// Hoisted above the imports, because the routes read this variable as their module loads.
vi.hoisted(() => vi.stubEnv('SAMPLE_SCHOOLS', 'true'))

it('switches from the start page to a back end, and by a name to none but the staff’s own', async () => {
  const { screen, user, router } = await open({ template: '<RouterView />' }, { at: '/' })
  expect(router.resolve({ name: 'sample-schools-generation' }).path).toBe('/sample/build/sample-school')
  const byKey = vi.spyOn(nativeBridge, 'switchEnvironment')
  const byName = vi.spyOn(nativeBridge, 'switchToKivxEnvironment')
  for (const way of [byKey, byName]) way.mockResolvedValue()

  await user.click(await screen.findByRole('button', { name: 'Environments' }))
  await user.click(await screen.findByRole('button', { name: /STAGING/ }))
  expect(byKey).toHaveBeenCalledExactlyOnceWith('STAGING')

  const input = screen.getByLabelText('Enter a Kivx url')
  await user.type(input, '{Enter}')
  await screen.findByText('No kivx environment set!')
  // Each name would bend the address it is put into: 'evil.example/' would end the host early and
  // turn the rest into a path.
  for (const name of ['evil.example/', 'evil.example#', 'me@evil', 'evil:80', 'evil\\', 'sp 1', '-sp']) {
    await user.clear(input)
    await user.type(input, `${name}{Enter}`)
    await screen.findByText(/^Only letters/)
  }
  expect(byName).not.toHaveBeenCalled()
  await user.clear(input)
  // Capitals are accepted, but arrive in small letters.
  await user.type(input, 'SP-1234{Enter}')
  expect(byName).toHaveBeenCalledExactlyOnceWith('https://sp-1234.staging.kivo.example')
  expect(screen.queryByText(/^Only letters/)).toBeNull()
})
