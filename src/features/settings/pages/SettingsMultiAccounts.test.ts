/*
 * Covers the list of accounts that one browser holds: signing out the present or another one,
 * switching between them, and noticing a change made in another window. Each test starts from
 * openAccounts, which puts a second account of the same name into the store before the list is
 * shown. The outcome is read from the store, the route, the recorded page loads or the badge.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { AuthApi } from '@/api/AuthApi'
import * as notices from '@/core/notices/notices'
import { keepDraft } from '@/store/drafts'
import { useMultiUsersStore } from '@/store/session/multiUsers'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }
const notice = vi.spyOn(notices, 'notice').mockImplementation(() => {})
// The spy lives as long as the module, so without this the calls of one test would count in the
// next.
beforeEach(() => void notice.mockClear())

/** Opens the accounts of Cora, who has another one at another school. */
async function openAccounts() {
  const opened = await open(page, { as: 'cora' })
  // The second account needs a real token of its own, since signing it out sends a request to the
  // platform.
  const { data } = await AuthApi.postAuthLogin({ identifier: 'cora2', password: 'kivo' })
  const accounts = useMultiUsersStore()
  const { uuid, school_id } = opened.platform.person(24)!
  const { name, slink } = opened.platform.schools.find(({ id }) => id === school_id)!
  const school = { ...accounts.storedUsers[9]!.school!, id: school_id, name, slink }
  const other = { ...accounts.storedUsers[9]!, id: 24, uuid, school, authToken: data.access_token, childs: [] }
  // The second account is built from the first, with its own id, uuid, school and token, and
  // without children. It has to be stored before the list opens.
  accounts.storedUsers = { ...accounts.storedUsers, 24: other }
  await opened.router.push('/users-select')
  return { ...opened, slink }
}

it('signs another account out, keeps it in view, and leads back to the sign-in of its school', async () => {
  const { screen, user, router, platform, slink } = await openAccounts()
  // Both accounts bear the same name, so only the position tells them apart: 0 is the present
  // account, 1 the other.
  const leave = () => screen.findAllByRole('button', { name: 'Abmelden Cora Keller' })
  platform.rules.push({ path: '/logout', status: 500, times: 1 })
  await user.click((await leave())[1]!)
  await expect.poll(() => notice.mock.calls).toHaveLength(1)
  expect(screen.queryByText('Abgemeldet')).toBeNull()

  await user.click((await leave())[1]!)
  const badge = await screen.findByText('Abgemeldet')
  // The entry has left the store although its badge is still on screen, so the list must remember
  // it by itself.
  expect(Object.keys(useMultiUsersStore().storedUsers)).toEqual(['9'])
  await user.click(badge)
  await expect.poll(() => router.currentRoute.value).toMatchObject({ name: 'login-sign-in', params: { slink } })
})

it('says that another window has signed an account out', async () => {
  const { screen } = await openAccounts()
  await screen.findAllByRole('button', { name: 'Abmelden Cora Keller' })
  // Browsers send this event to the other windows only, never to the one that made the change, so
  // it is dispatched by hand. A newValue of null means that the key was removed.
  window.dispatchEvent(new StorageEvent('storage', { key: 'multiple_users', newValue: null }))
  await screen.findByText('Abgemeldet')
})

it('goes on as another account, and comes back here after signing out the present one', async () => {
  const { screen, user } = await openAccounts()
  await user.click((await screen.findAllByRole('button', { name: 'Abmelden Cora Keller' }))[0]!)
  await expect.poll(() => loaded.at(-1)).toBe(`${location.origin}/users-select?switchedAccounts=true`)
  // The token begins with the id of its account, so this one belongs to 24.
  expect(localStorage.getItem('auth_token')).toMatch(/^24\./)
})

it('asks before an account takes texts along that it has not sent', async () => {
  const { screen, user, sent } = await openAccounts()
  // The draft belongs to account 24, not to the one signed in, so the question must look at the
  // account that is leaving.
  keepDraft(24, 12, 'Bis mor')
  const leave = () => screen.findAllByRole('button', { name: 'Abmelden Cora Keller' })
  await user.click((await leave())[1]!)
  await screen.findByText(/gehen dabei verloren/)
  await user.click(await screen.findByRole('button', { name: 'Abbrechen' }))
  expect(sent('POST', '/logout')).toEqual([])
  // The dialog has to be gone before the list is used again.
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  await user.click((await leave())[1]!)
  // A string matches the whole name, so this finds the button in the dialog and not 'Abmelden Cora
  // Keller'.
  await user.click(await screen.findByRole('button', { name: 'Abmelden' }))
  await screen.findByText('Abgemeldet')
})
