/*
 * Checks the removal of surplus accounts on the page for duplicated users. `openDuplicates` first
 * shapes the simulated platform so that accounts 8 and 18 are namesakes, then searches for them
 * and hands back the group with the people involved. The tests remove one account, with or without
 * its parents, and compare the states on the platform with the rows on the screen. Failures,
 * undoing and two removals at once are covered as well.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { uuid } from '../../../../../sandbox/records/uuid'
import { open } from '@tests/open'
import SchoolYearChangeDuplicatedUsers from '../pages/SchoolYearChangeDuplicatedUsers.vue'

// Without this, the faked clock would run on into the tests that follow.
afterEach(() => void vi.useRealTimers())

/** Ben has two accounts. Cora belongs to both, Rolf only to the one that nobody uses. */
async function openDuplicates({ hasParents = true, hasMother = true } = {}) {
  const at = `/management/${uuid('school', 3)}/users-compare/schoolyear-change/remove-duplicated-users`
  const opened = await open(SchoolYearChangeDuplicatedUsers, { as: 'ada', at })
  const { platform, screen, user } = opened
  const [ben, surplus, cora, rolf] = [8, 18, 9, 19].map((id) => platform.person(id)!)
  // Account 18 belongs to somebody else in the sandbox and becomes Ben's second one by its name.
  Object.assign(surplus!, { firstname: 'Ben', lastname: 'Keller' })
  if (!hasMother) cora!.children = []
  if (hasParents) {
    cora!.children.push({ id: 18, relation: 'MOTHER' })
    rolf!.children.push({ id: 18, relation: 'FATHER' })
  }
  // Searched for only after the platform is prepared, so the answer already has the changed names
  // and parents.
  await user.type(await screen.findByRole('searchbox'), 'Ben Keller{Enter}')
  const group = await screen.findByRole('group', { name: 'Ben Keller' })
  // Account 18 is listed last, so the last button removes it. The buttons are looked up at each
  // press, since the rows change.
  const removeLast = () => user.click([...group.querySelectorAll('button')].at(-1)!)
  return { ...opened, group, removeLast, ben: ben!, surplus: surplus!, cora: cora!, rolf: rolf! }
}
const idsOf = ({ children }: { children: { id: number }[] }) => children.map(({ id }) => id)

it('hands over the parents that the other account lacks, and takes back only these', async () => {
  const { screen, user, removeLast, surplus, cora, rolf } = await openDuplicates()
  await removeLast()
  await user.click(await screen.findByRole('button', { name: 'Eltern hier zuweisen' }))
  const undo = await screen.findByRole('button', { name: 'Rückgängig' })
  // Only Ben's second account was removed; the parents were kept.
  expect(undo.parentElement!.textContent).toContain('1 Account')
  // Rolf had only 18 and gets 8 as well. Cora already had 8, so nothing is added for her.
  expect([surplus.state, idsOf(rolf), idsOf(cora)]).toEqual(['DELETED', [18, 8], [8, 15, 18]])
  await user.click(undo)
  await expect.poll(() => screen.queryByRole('button', { name: 'Rückgängig' })).toBeNull()
  // Only the link noted as given is taken back: Rolf loses 8, Cora keeps hers.
  expect([surplus.state, idsOf(rolf), idsOf(cora)]).toEqual(['ACTIVE', [18], [8, 15, 18]])
})

it('deletes an account with its parents, and no parent twice when something fails', async () => {
  const { screen, user, platform, removeLast, group, surplus, rolf } = await openDuplicates()
  await removeLast()
  // Fails once for Ben's account, after its parents have already been deleted.
  platform.rules.push({ path: '/users/18/delete', status: 500, times: 1 })
  await user.click(await screen.findByRole('button', { name: 'Eltern-Accounts löschen' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  expect([surplus.state, rolf.state]).toEqual(['ACTIVE', 'DELETED'])
  // From now on a second attempt to delete Rolf would fail. The repetition works because deleted
  // parents have left the account's list.
  platform.rules.push({ path: '/users/19/delete', status: 422 })
  await removeLast()
  const undo = await screen.findByRole('button', { name: 'Rückgängig' })
  // Cora and Rolf from the first attempt and account 18 from the second: what was settled before
  // the failure still counts for the undo.
  expect(undo.parentElement!.textContent).toContain('3 Account')
  // the last one stays
  expect(group.querySelectorAll('tbody tr, li')).toHaveLength(1)
  expect(group.querySelector('button')).toBeNull()
  await user.click(undo)
  await expect.poll(() => rolf.state).toBe('ACTIVE')
})

it('deletes an account without parents at once, which can be taken back for five seconds', async () => {
  const { screen, removeLast, surplus } = await openDuplicates({ hasParents: false })
  // Only these two timers are faked, and they also advance with real time; otherwise the waiting
  // of `findBy` could stand still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  await removeLast()
  await screen.findByRole('button', { name: 'Rückgängig' })
  await vi.advanceTimersByTimeAsync(4000)
  expect(screen.queryByRole('button', { name: 'Rückgängig' })).not.toBeNull()
  // 4000 + 1500 is 5500 ms, beyond the 5000 ms for which undoing is offered.
  await vi.advanceTimersByTimeAsync(1500)
  expect(screen.queryByRole('button', { name: 'Rückgängig' })).toBeNull()
  expect(surplus.state).toBe('DELETED')
})

it.each([true, false])(
  'leaves somebody his last account when a colleague has removed the other: %s',
  async (hasParents) => {
    const { screen, user, platform, group, removeLast, ben, surplus } = await openDuplicates({ hasParents })
    // Set on the platform only, so the page still lists both accounts.
    ben.state = 'DELETED'
    await removeLast()
    if (hasParents) await user.click(await screen.findByRole('button', { name: 'Eltern hier zuweisen' }))
    await expect.poll(() => group.querySelectorAll('tbody tr, li')).toHaveLength(1)
    await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
    expect(surplus.state).toBe('ACTIVE')
    // Nothing but reading took place: no account was deleted and no parent assigned before the
    // check had failed.
    expect(platform.received.filter(({ method }) => method !== 'GET')).toEqual([])
  },
)

// Neither account may have parents here, or a press would open the dialog instead of deleting at
// once.
it('leaves somebody one account when both are pressed away at once', async () => {
  const { platform, user, group, ben, surplus } = await openDuplicates({ hasParents: false, hasMother: false })
  // Keeps the first deletion under way while the second button is pressed.
  const late = platform.hold('/users/18/delete')
  const buttons = [...group.querySelectorAll('button')]
  await user.click(buttons[1]!)
  // The first request has to be out before the second press, so that account 18 already counts as
  // going.
  await expect.poll(() => platform.received.filter(({ method }) => method === 'DELETE')).toHaveLength(1)
  await user.click(buttons[0]!)
  late()
  await expect.poll(() => group.querySelectorAll('tbody tr, li')).toHaveLength(1)
  // With 18 going, Ben's account has no other beside it, so the second press removes nothing.
  expect([ben.state, surplus.state]).toEqual(['ACTIVE', 'DELETED'])
})
