import { expect, it } from 'vitest'
import { AuthApi } from '@/api/AuthApi'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import { useMultiUsersStore } from './multiUsers'
import { useUsersStore } from './users'

const page = () => null
const names = () => Object.values(useMultiUsersStore().storedUsers).map(({ firstname }) => firstname)
const kept = () => Object.keys(JSON.parse(localStorage.getItem('multiple_users') ?? '{}') as object)

/** Signs somebody in on top of those who are signed in already, and opens the page that comes then. */
async function add(identifier: string) {
  await useUsersStore().login({ identifier, password: 'kivo' })
  await expect.poll(() => loaded).toHaveLength(1)
  return loaded.pop()
}

it('adds an account, and goes on as this user on a fresh page', async () => {
  await open(page, { as: 'anna', at: '/timetable/3?week=2#monday' })
  expect([names(), kept()]).toEqual([['Anna'], []])

  expect(await add('ben')).toBe(`${location.origin}/timetable?switchedAccounts=true#monday`)
  expect([names(), kept()]).toEqual([
    ['Anna', 'Ben'],
    ['7', '8'],
  ])
  expect(localStorage.getItem('auth_token')).toMatch(/^8\./)
})

it('stays within the application, whatever path a push message names', async () => {
  await open(page, { as: 'anna' })
  await add('ben')
  const accounts = useMultiUsersStore()
  await accounts.selectUser({ userId: 99, path: '/news' })
  expect(loaded).toEqual([])
  await accounts.selectUser({ userId: 7, path: '//elsewhere.example/news' })
  expect(new URL(loaded[0]!).origin).toBe(location.origin)
})

it('goes on as the next account when the active one is removed, and signs out with the last', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await add('ben')
  const accounts = useMultiUsersStore()
  platform.rules.push({ path: '/logout', status: 500, times: 1 })
  await expect(accounts.removeAndLogoutUser(accounts.storedUsers[8]!)).rejects.toThrow('500')
  expect(names()).toEqual(['Anna', 'Ben'])

  await accounts.removeAndLogoutUser(accounts.storedUsers[8]!)
  expect([names(), kept(), loaded]).toEqual([['Anna'], [], [`${location.origin}/users-select?switchedAccounts=true`]])
  await accounts.removeAndLogoutUser(accounts.storedUsers[7]!)
  expect([names(), loaded.at(-1)]).toEqual([[], '/goethe/login'])
})

it('acts for another account with its own token, and forgets that account once the platform does', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  await add('ben')
  const anna = useMultiUsersStore().storedUsers[7]!
  platform.signIns.expire(7)
  platform.rules.push({ path: '/auth/refresh', status: 401 })
  await useMultiUsersStore().removeAndLogoutUser(anna)
  expect([names(), sent('POST', '/auth/refresh'), loaded]).toEqual([['Ben'], [{ uuid: anna.uuid }], []])
})

it('lets no parent stay signed in beside a student', async () => {
  await open(page, { as: 'cora' })
  await add('ben')
  await expect.poll(names).toEqual(['Ben'])
})

it('hears of accounts that another tab has added', async () => {
  await open(page, { as: 'anna' })
  const accounts = useMultiUsersStore()
  const { data } = await AuthApi.postAuthLogin({ identifier: 'ben', password: 'kivo' })
  const ben = { ...accounts.storedUsers[7]!, id: 8, uuid: 'ben', firstname: 'Ben', authToken: data.access_token }
  const newValue = JSON.stringify({ ...accounts.storedUsers, 8: ben })
  localStorage.setItem('multiple_users', newValue)
  window.dispatchEvent(new StorageEvent('storage', { key: 'multiple_users', newValue }))
  await useUsersStore().getSelf()
  expect(kept()).toEqual(['7', '8'])
})
