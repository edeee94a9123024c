import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import * as notices from '@/core/notices/notices'
import { useMultiUsersStore, type StoredUser } from '@/store/session/multiUsers'

it.each([
  [7, 'login-select-school', 0],
  [8, 'login-add-user', 1],
])('leads whoever has %i accounts to %s', async (count, name, refusals) => {
  const told = vi.spyOn(notices, 'notice')
  const { screen, user, router } = await open({ template: '<RouterView />' }, { as: 'anna', at: '/login/add/user' })
  useMultiUsersStore().storedUsers = Object.fromEntries(
    Array.from({ length: count }, (_, id) => [id, {} as StoredUser]),
  )
  await user.click(await screen.findByRole('button', { name: /Weiteren Account/ }))
  await expect.poll(() => router.currentRoute.value.name).toBe(name)
  expect(told).toHaveBeenCalledTimes(refusals)
})
