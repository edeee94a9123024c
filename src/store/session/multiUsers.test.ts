/*
 * Covers several accounts in one browser: adding, switching and removing them, and what other
 * windows change meanwhile. Many cases begin as Anna, 7, put Ben, 8, on top with `add`, and use
 * `reload` to go on as the account that the browser has stored. `loaded` collects the addresses
 * that would be opened, while the page of the test lives on. So its stores can still be Anna's
 * when localStorage is Ben's already, and many checks compare just these two.
 */
import { describe, expect, it, vi } from 'vitest'
import { AuthApi } from '@/api/AuthApi'
import { send } from '@/core/http/http'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import { me, me_id } from '@/models/people/me'
import { useChatStore } from '../chat'
import { useMultiUsersStore } from './multiUsers'
import { useRootStore } from './root'
import { leaveWindow } from './signOut'
import { useUsersStore } from './users'

const page = () => null
const names = () => Object.values(useMultiUsersStore().storedUsers).map(({ firstname }) => firstname)
/**
 * Reads what is saved, not what the store holds. A single account is not saved as a list, so this
 * is empty while `names` still gives one.
 */
const kept = () => Object.keys(JSON.parse(localStorage.getItem('multiple_users') ?? '{}') as object)

/** Signs somebody in on top of those who are signed in already, and opens the page that comes then. */
async function add(identifier: string) {
  await useUsersStore().login({ identifier, password: 'kivo' })
  await expect.poll(() => loaded).toHaveLength(1)
  // Taking the address out lets the next `add` or check count from zero again.
  return loaded.pop()
}

/** What a fresh page begins with. */
async function reload() {
  // The page of the test never really goes, so its user and token are cleared by hand. `getSelf`
  // then has to start from localStorage, where a switch has left the next account.
  me_id.value = null
  useRootStore().authToken = null
  await useUsersStore().getSelf()
  loaded.length = 0
}

it('adds an account, and goes on as this user on a fresh page', async () => {
  await open(page, { as: 'anna', at: '/timetable/3?week=2#monday' })
  expect([names(), kept()]).toEqual([['Anna'], []])

  // Any path with `timetable` in it is cut to `/timetable`, since the 3 may mean nothing to Ben.
  // The query `week=2` is lost as only the path is taken over, but the hash is kept.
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
  await reload()
  const accounts = useMultiUsersStore()
  // No account 99 is stored, so nothing happens at all.
  await accounts.selectUser({ userId: 99, path: '/news' })
  expect(loaded).toEqual([])
  // Resolved as it stands, an address that begins with two slashes would lead to another host.
  await accounts.selectUser({ userId: 7, path: '//elsewhere.example/news' })
  expect(new URL(loaded[0]!).origin).toBe(location.origin)
})

it('counts as open for an edition that ends the sign-in of closed browsers', async () => {
  await open(page, { as: 'anna' })
  const accounts = useMultiUsersStore()
  const anna = accounts.storedUsers[7]!
  // The edition has to come from the school of the account that takes over: it is set before the
  // stamp is written, and the stamp is written only for an edition that wants it.
  const school = { ...anna.school!, app_branding: 'VIRMO' }
  accounts.storedUsers = { 7: anna, 8: { ...anna, id: 8, uuid: 'ben', school } }
  await accounts.selectUser({ userId: 8 })
  // A precision of -1 allows a difference of less than 5 seconds.
  expect(Number(localStorage.getItem('keep_alive'))).toBeCloseTo(Date.now() / 1000, -1)
})

it('goes on as the next account when the active one is removed, and signs out with the last', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await add('ben')
  await reload()
  const accounts = useMultiUsersStore()
  // The refusal counts for one request only. It is thrown on before the account is forgotten, so
  // both names remain and the second try succeeds.
  platform.rules.push({ path: '/logout', status: 500, times: 1 })
  await expect(accounts.removeAndLogoutUser(accounts.storedUsers[8]!)).rejects.toThrow('500')
  expect(names()).toEqual(['Anna', 'Ben'])

  await accounts.removeAndLogoutUser(accounts.storedUsers[8]!)
  expect([names(), kept(), loaded]).toEqual([['Anna'], [], [`${location.origin}/users-select?switchedAccounts=true`]])
  await reload()
  await accounts.removeAndLogoutUser(accounts.storedUsers[7]!)
  expect([names(), loaded.at(-1)]).toEqual([[], '/goethe/login'])
})

it('hands the browser on before the other windows hear that the account is gone', async () => {
  await open(page, { as: 'anna' })
  await add('ben')
  await reload()
  const accounts = useMultiUsersStore()
  // Deliberately not awaited yet: the checks below see what `removeUser` does before its first
  // pause. Were the next account made active only after that pause, they would fail.
  const removed = accounts.removeUser(accounts.storedUsers[8])
  // a window that shows Ben and is refused now must find a browser that is Anna's already
  expect(kept()).toEqual([])
  expect(localStorage.getItem('auth_token')).toMatch(/^7\./)
  expect(localStorage.getItem('user_uuid')).toBe(accounts.storedUsers[7]!.uuid)
  await removed
})

it('acts for another account with its own token, and forgets that account once the platform does', async () => {
  const { platform, sent } = await open(page, { as: 'anna' })
  await add('ben')
  await reload()
  const anna = useMultiUsersStore().storedUsers[7]!
  platform.signIns.expire(7)
  // Anna's token has ended and cannot be renewed, so the HTTP client removes her account during
  // the sign-out. `removeAndLogoutUser` finds her gone and takes the failure for success. Ben's
  // page stays, hence no address in `loaded`.
  platform.rules.push({ path: '/auth/refresh', status: 401 })
  localStorage.setItem('unsent_text:7:1', 'Liebe Eltern')
  await useMultiUsersStore().removeAndLogoutUser(anna)
  expect([names(), sent('POST', '/auth/refresh'), loaded]).toEqual([['Ben'], [{ uuid: anna.uuid }], []])
  // she has signed out, even if the platform had done so before
  expect(localStorage.getItem('unsent_text:7:1')).toBeNull()
})

it('lets no parent stay signed in beside a student, and keeps the words that she has begun', async () => {
  await open(page, { as: 'cora' })
  localStorage.setItem('unsent_text:9:1016', 'Liebe Frau Weber')
  await add('ben')
  await expect.poll(names).toEqual(['Ben'])
  // `add` has taken out the page opened for Ben. This page still shows Cora, so removing her
  // counts as removing the active account and opens another one.
  await expect.poll(() => loaded).toHaveLength(1)
  expect(localStorage.getItem('unsent_text:9:1016')).toBe('Liebe Frau Weber')
})

describe('while another tab has gone on as somebody else', () => {
  async function openBeside(uuid: string) {
    const opened = await open(page, { as: 'anna' })
    // Changes only localStorage, as another tab would. The user and the token in this page's
    // stores are still Anna's.
    localStorage.setItem('user_uuid', uuid)
    localStorage.setItem('auth_token', 'of somebody else')
    return opened
  }

  it('can do so too', async () => {
    await openBeside('ben')
    const accounts = useMultiUsersStore()
    const anna = accounts.storedUsers[7]!
    accounts.storedUsers = { 7: anna, 8: { ...anna, id: 8, uuid: 'ben', authToken: '8.' } }
    // The current account is found by the user shown, Anna, before the stored uuid. Going by the
    // uuid, Ben would count as current already and no page would be loaded.
    await accounts.selectUser({ userId: 8 })
    expect([loaded.length, localStorage.getItem('auth_token')]).toEqual([1, '8.'])
  })

  it('ends nobody’s sign-in but its own', async () => {
    const { platform } = await openBeside('ben')
    platform.signIns.expire(7)
    platform.rules.push({ path: '/auth/refresh', status: 401 })
    await expect(send({ url: '/users/self' })).rejects.toThrow('401')
    // This page leaves, but the token in localStorage is not Anna's and has to survive.
    expect([loaded, localStorage.getItem('auth_token')]).toEqual([['/'], 'of somebody else'])
  })
})

it('hears of accounts that another tab has added', async () => {
  await open(page, { as: 'anna' })
  const accounts = useMultiUsersStore()
  const { data } = await AuthApi.postAuthLogin({ identifier: 'ben', password: 'kivo' })
  // Anna's record with Ben's identity and a real token of his is enough for the list.
  const ben = { ...accounts.storedUsers[7]!, id: 8, uuid: 'ben', firstname: 'Ben', authToken: data.access_token }
  const newValue = JSON.stringify({ ...accounts.storedUsers, 8: ben })
  localStorage.setItem('multiple_users', newValue)
  window.dispatchEvent(new StorageEvent('storage', { key: 'multiple_users', newValue }))
  // A save writes the accounts this page knows. Had it missed the event, that would be Anna alone,
  // and the list would be removed instead of holding 7 and 8.
  await useUsersStore().getSelf()
  expect(kept()).toEqual(['7', '8'])
})

describe('stays whose it is', () => {
  // The token of this page, then that of the browser, each cut to the user's id before the first
  // dot.
  const tokens = () =>
    [useRootStore().authToken, localStorage.getItem('auth_token')].map((token) => token?.split('.')[0])

  it.each([500, 401])('when the record of an added account does not come: %s', async (status) => {
    const { platform, sent } = await open(page, { as: 'anna' })
    // The sign-in itself succeeds, and only the record fails after it. Neither token may have
    // become Ben's by then, nor may Anna be signed out.
    platform.rules.push({ path: '/users/self', status })
    await expect(useUsersStore().login({ identifier: 'ben', password: 'kivo' })).rejects.toThrow(String(status))
    expect([me.value?.firstname, tokens(), loaded, sent('POST', '/logout')]).toEqual(['Anna', ['7', '7'], [], []])
  })

  it('when another window goes on as somebody else, and the token ends', async () => {
    const { platform } = await open(page, { as: 'anna' })
    await add('ben')
    expect(tokens()).toEqual(['7', '8'])
    await useUsersStore().getSelf()
    platform.signIns.expire(7)
    // The page renews its own token, and must not put it over Ben's in localStorage.
    await send({ url: '/users/self' })
    expect([me.value?.firstname, tokens()]).toEqual(['Anna', ['7', '8']])

    platform.signIns.expire(8)
    await useMultiUsersStore().removeAndLogoutUser(useMultiUsersStore().storedUsers[8]!)
    // Ben was the one stored for the next page. As he is removed from a page that is Anna's, the
    // browser is handed back to her, token and uuid together.
    expect([tokens(), localStorage.getItem('user_uuid')]).toEqual([['7', '7'], me.value?.uuid])
  })
})

it('asks nobody to sign in again whose window goes on as another account', async () => {
  await open(page, { as: 'anna' })
  await add('ben')
  // this window still shows Anna, whom the platform has signed out
  await leaveWindow({ by: 'platform' })
  expect(sessionStorage.getItem('sign_in_ended')).toBeNull()
  expect(localStorage.getItem('auth_token')).toMatch(/^8\./)
})

it('shows nobody the stored copy of somebody else', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const ben = platform.person(8)!
  localStorage.setItem('auth_token', platform.signIns.token(ben, 'another window'))
  localStorage.setItem('user_uuid', ben.uuid)
  me_id.value = null
  useRootStore().authToken = null
  // Holding the reply back keeps the start half done, so that the moment before Ben's record
  // arrives can be checked. Anna's stored copy must not fill that gap.
  const reply = platform.hold('/users/self')
  const start = useUsersStore().getSelf()
  await expect.poll(() => platform.received.at(-1)?.path).toBe('/users/self')
  expect(me.value).toBeUndefined()
  reply()
  await start
  expect(me.value?.firstname).toBe('Ben')
})

it('takes only the texts of who signs out, and with them what did not arrive', async () => {
  const { platform } = await open(page, { as: 'anna' })
  await add('ben')
  await reload()
  for (const id of [7, 8]) localStorage.setItem(`unsent_text:${id}:1012`, 'Hallo')
  // This message fails and waits to be sent again, so Ben has two kinds of text to lose: the draft
  // and the unsent message.
  platform.rules.push({ method: 'POST', path: '/channels/chats/1034/messages', status: 500 })
  await useChatStore().sendMessage({ content: 'Nur für euch', chatId: 1034, channelId: 34 })
  await useMultiUsersStore().removeAndLogoutUser(useMultiUsersStore().storedUsers[8]!)
  // the page is hidden before it ends
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  // Hiding the page is a moment at which waiting messages could be saved once more. After Ben's
  // sign-out nothing of his may come back, and only Anna's draft is left.
  document.dispatchEvent(new Event('visibilitychange'))
  expect(Object.keys(localStorage).filter((key) => key.startsWith('unsent'))).toEqual(['unsent_text:7:1012'])
})
