/*
 * Checks the page on which a signed-in person adds another account. One test finds the number of
 * stored accounts from which the page refuses, the other follows somebody who picks a school and
 * then turns back. Both start as anna and press the same button.
 */
import { expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import * as notices from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { useMultiUsersStore, type StoredUser } from '@/store/session/multiUsers'
import { useRootStore } from '@/store/session/root'

it.each([
  [7, 'login-select-school', 0],
  [8, 'login-add-user', 1],
])('leads whoever has %i accounts to %s', async (count, name, refusals) => {
  const told = vi.spyOn(notices, 'notice')
  const { screen, user, router } = await open({ template: '<RouterView />' }, { as: 'anna', at: '/login/add/user' })
  // The entries are empty because their number is what counts here: seven still lead on without a
  // notice, the eighth makes the page stay and give one.
  useMultiUsersStore().storedUsers = Object.fromEntries(
    Array.from({ length: count }, (_, id) => [id, {} as StoredUser]),
  )
  await user.click(await screen.findByRole('button', { name: /Weiteren Account/ }))
  await expect.poll(() => router.currentRoute.value.name).toBe(name)
  expect(told).toHaveBeenCalledTimes(refusals)
})

it('brings whoever adds no account after all back to the edition of his school', async () => {
  const { screen, user, router, platform } = await open(
    { template: '<RouterView />' },
    { as: 'anna', at: '/login/add/user' },
  )
  // This has to be set before the search, so that choosing the school changes the edition and
  // there is something to bring back.
  platform.schools.find(({ slink }) => slink === 'humboldt')!.app_branding = 'QOZ'
  await user.click(await screen.findByRole('button', { name: /Weiteren Account/ }))
  await user.type(await screen.findByRole('searchbox'), 'humboldt{Enter}')
  await user.click(await screen.findByRole('button', { name: /Humboldt/ }))
  await screen.findByRole('heading', { name: 'Qozanta Login' })
  await router.push('/login/add/user')
  await expect.poll(() => [t('global.app_name'), useRootStore().school]).toEqual(['FENRA Duvozav', null])
})
