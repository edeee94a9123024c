/*
 * Opens the pages for editing a group and checks that they stay true to the platform when it
 * refuses, loses an answer or has been changed by another admin. The simulated platform is steered
 * through `rules` and `hold`, and its records can be altered behind the page's back. Tests that
 * need such a change before the first drawing start at another address and push the route
 * afterwards. Success is read from the requests sent, from the records and from the notices that
 * the user gets.
 */
import { within } from '@testing-library/dom'
import { beforeEach, expect, it, vi } from 'vitest'
import { open } from '@tests/open'
import { createMembership } from '../../../../sandbox/records/channel'
import * as notices from '@/core/notices/notices'
import { getUsers } from '@/models/chat/channelDeeds'
import { getDetails } from '@/models/chat/channels'

/**
 * The spy still calls the real function, so notices are kept as usual and can be withdrawn.
 */
const notice = vi.spyOn(notices, 'notice')
beforeEach(() => {
  // The first test compares the full list of calls, and a notice from an earlier case would spoil
  // it.
  notice.mockClear()
})

const page = { template: '<RouterView />' }
const openAt = (at: string, as = 'anna') => open(page, { as, at })

// `before` is what the records say at the start. Pinning goes by the id of the chat, 1020, and the
// other switches by that of the channel, 20.
it.each([
  ['Diesen Chat fixieren', false, '/channels/chats/1020/pin'],
  ['Benachrichtigungen', true, '/channels/20/mute'],
  ['Mitgliederliste anzeigen', true, '/channels/20/memberlist'],
  ['Verlassen erlauben', true, '/channels/20/leavable'],
])('puts the switch "%s" back when the platform refuses, and says so', async (name, before, path) => {
  const { screen, user, platform } = await openAt('/channels/20/edit/settings')
  // Only the first click is refused. The second one meets no rule and has to get through.
  platform.rules.push({ path, status: 500, times: 1, body: { meta: { errors: ['Das ging nicht.'] } } })
  const control = await screen.findByRole<HTMLInputElement>('switch', { name: new RegExp(name) })
  expect(control.checked).toBe(before)

  await user.click(control)
  await expect.poll(() => notice.mock.calls).toEqual([[{ type: 'error', text: 'Das ging nicht.' }]])
  await expect.poll(() => control.checked).toBe(before)

  await user.click(control)
  await expect.poll(() => platform.received.filter((request) => request.path === path)).toHaveLength(2)
  // Now the switch keeps its new position, which shows that the failure has not left it stuck.
  await expect.poll(() => control.checked).toBe(!before)
})

it('keeps a new name that the platform refuses, and sends it again beside what another admin has set', async () => {
  const { screen, user, platform, sent } = await openAt('/channels/20/edit/settings')
  platform.rules.push({ method: 'PUT', path: '/channels/20', status: 422, times: 1 })
  await user.click(await screen.findByRole('button', { name: /^Umbenennen/ }))
  const field = await screen.findByRole<HTMLInputElement>('textbox', { name: 'Neuer Name' })
  await user.type(field, 'Kunst')
  const save = screen.getByRole('button', { name: 'Änderungen speichern' })
  await user.click(save)
  await expect.poll(() => sent('PUT', '/channels/20')).toHaveLength(1)
  // Waits until the failed request is over and the button can be pressed again.
  await expect.poll(() => save.ariaDisabled).toBeNull()
  // Another admin changes a setting between the two tries. The second request must carry this new
  // value, since sending the old `true` again would undo it.
  platform.channels.find(({ id }) => id === 20)!.is_leavable = false
  await user.click(save)
  await expect
    .poll(() => sent('PUT', '/channels/20'))
    .toMatchObject([
      { name: 'Kunst', is_leavable: true },
      { name: 'Kunst', is_leavable: false },
    ])
  // The field closes only once the name is accepted; after the refusal it was still there for the
  // second try.
  await expect.poll(() => field.isConnected).toBe(false)
})

it('lists ten members and leads to the rest, also after one was removed', async () => {
  const { screen, user, platform, sent } = await openAt('/channels/20/edit')
  await screen.findByRole('heading', { name: '13 Mitglieder' })
  const members = () => screen.getAllByRole('button', { name: /Manuell hinzugefügt/ })
  await expect.poll(() => members()).toHaveLength(10)
  await screen.findByRole('button', { name: '3 weitere' })

  // The first menu on the page belongs to the second row, which is why it is this row that has to
  // vanish.
  const [, second] = members()
  await user.click(screen.getAllByRole('button', { name: /Aktionen für Mitglieder/ })[0]!)
  await user.click(await screen.findByRole('menuitem', { name: 'Aus der Gruppe entfernen' }))
  await screen.findByRole('heading', { name: '12 Mitglieder' })
  await expect.poll(() => second!.isConnected).toBe(false)
  // Of 13 members 10 are listed. After the removal there are 12, and the eleventh moves up, so the
  // list stays at 10.
  expect(members()).toHaveLength(10)
  const [{ users }] = sent('POST', '/channels/20/users/remove') as [{ users: number[] }]
  expect(platform.channels.find(({ id }) => id === 20)!.members.map(({ user_id }) => user_id)).not.toContain(users[0])
})

it('shows that a member is being removed, and takes back what it said of a failed try', async () => {
  const { screen, user, platform } = await openAt('/channels/20/edit')
  const path = '/channels/20/users/remove'
  // Complaints pile up across the tests of this file, so only those after this point count.
  const told = notices.complaints.length
  // One entry for each new complaint: `false` while it stands, `true` once it is taken back.
  const complaints = () => notices.complaints.slice(told).map(notices.isWithdrawn)
  const menu = async () => (await screen.findAllByRole('button', { name: /Aktionen für Mitglieder/ }))[0]!
  async function remove() {
    await user.click(await menu())
    await user.click(await screen.findByRole('menuitem', { name: 'Aus der Gruppe entfernen' }))
  }
  platform.rules.push({ path, status: 503, times: 1 })
  await remove()
  await expect.poll(complaints).toEqual([false])

  // Holds the answer back until `answer()` is called. Otherwise the sign that the removal is
  // running could be gone before it is looked for.
  const answer = platform.hold(path)
  await remove()
  await within(await menu()).findByRole('status')
  answer()
  await screen.findByRole('heading', { name: '12 Mitglieder' })
  // Still a single entry: the successful try adds no complaint and withdraws the first one.
  await expect.poll(complaints).toEqual([true])
})

it('names the admin, and nobody else, to those who may not see the members', async () => {
  const { screen, router, platform } = await openAt('/nowhere', 'ben')
  // The list is hidden before the page opens, so no name can come from an earlier drawing.
  platform.channels.find(({ id }) => id === 12)!.is_hidden_memberlist = true
  await router.push('/channels/12/edit')
  await screen.findByText('Nur Admins dürfen die Namen aller Mitglieder sehen')
  screen.getByText('Anna Weber')
  expect(screen.queryByText('Cem Yilmaz')).toBeNull()
  // It is not enough that the names are not drawn: the page may not even ask for the members.
  expect(platform.received.filter(({ path }) => path === '/channels/12/users')).toEqual([])
})

it('takes somebody off the list whom another admin has taken out of the group', async () => {
  const { screen, user, platform } = await openAt('/channels/20/edit')
  const menus = () => screen.findAllByRole('button', { name: /Aktionen für Mitglieder/ })
  const [first] = await menus()
  const name = first!.textContent.trim()
  const group = platform.channels.find(({ id }) => id === 20)!
  // The text of the button ends with the name of the member, which leads to the record to take
  // out.
  const [gone] = (await getUsers(20)).filter(({ meta }) => name.endsWith(meta.displayname!))
  // The page is not told of this and still shows 13 members when the menu is opened.
  group.members = group.members.filter(({ user_id }) => user_id !== gone!.id)
  await user.click(first!)
  await user.click(await screen.findByRole('menuitem', { name: 'Zum Admin machen' }))
  // The attempt to make the missing person an admin is what brings the list up to date.
  await screen.findByRole('heading', { name: '12 Mitglieder' })
  await expect.poll(() => first!.isConnected).toBe(false)
})

it('adds only people who are not in the group yet', async () => {
  const { screen, user, router, platform, sent } = await openAt('/nowhere')
  const greta = platform.people.find(({ firstname, lastname }) => `${firstname} ${lastname}` === 'Greta Becker')!
  // The membership has to exist before the page is opened, because the person should appear as a
  // member from the start.
  platform.channels.find(({ id }) => id === 12)!.members.push(createMembership(greta.id))
  await router.push('/channels/12/edit/users')
  const member = await screen.findByRole<HTMLInputElement>('checkbox', { name: 'Greta Becker' })
  // A member is ticked and cannot be unticked. Such a tick does not count as a choice, so there is
  // nothing to add yet.
  await expect.poll(() => member.disabled && member.checked).toBe(true)
  expect(screen.getByRole('button', { name: 'Mitglieder hinzufügen' }).ariaDisabled).toBe('true')

  const boxes = screen.getAllByRole<HTMLInputElement>('checkbox').filter((box) => !box.disabled)
  for (const box of boxes.slice(0, 2)) await user.click(box)
  // Takes the first of the two chosen people out again, which must also clear the tick in the
  // list.
  await user.click(screen.getAllByRole('button', { name: /Entfernen/ })[0]!)
  expect(boxes[0]!.checked).toBe(false)
  await user.click(screen.getByRole('button', { name: 'Mitglieder hinzufügen' }))
  // The id of a box is three characters followed by the number of the user; `slice(3)` leaves the
  // number. Only the second person is sent, neither the one taken out nor the existing member.
  await expect.poll(() => sent('POST', '/channels/12/users/add')).toEqual([{ users: [Number(boxes[1]!.id.slice(3))] }])
})

it('adds people with one press when only the answer is lost', async () => {
  const { screen, user, router, platform, sent } = await openAt('/channels/12/edit/users')
  // Until the members are marked, the first free box could belong to somebody who is in the group
  // already.
  await expect
    .poll(() => screen.queryAllByRole<HTMLInputElement>('checkbox').filter((box) => box.disabled))
    .not.toEqual([])
  await user.click(screen.getAllByRole<HTMLInputElement>('checkbox').find((box) => !box.disabled)!)
  platform.rules.push({ path: '/channels/12/users/add', status: 0, arrives: true, times: 1 })
  const before = notices.complaints.length
  await user.click(screen.getByRole('button', { name: 'Mitglieder hinzufügen' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('edit-channel-general')
  // The people were added although no answer came. The page has to find that out itself instead of
  // sending them a second time.
  expect(sent('POST', '/channels/12/users/add')).toHaveLength(1)
  // The lost answer does raise a complaint, but it is withdrawn when the outcome is known.
  expect(notices.complaints.slice(before).map(notices.isWithdrawn)).toEqual([true])
})

it('knows at each visit what the user may do by now', async () => {
  const { screen, platform, router } = await openAt('/more', 'ben')
  const channel = platform.channels.find(({ id }) => id === 12)!
  const ben = channel.members.find(({ user_id }) => user_id === 8)!
  ben.is_admin = false
  // Loads the channel while the user is no admin yet. The right is granted only afterwards, so a
  // page that relied on what was loaded here would lack the button.
  await getDetails(12)
  ben.is_admin = true
  await router.push('/channels/12/edit')
  await screen.findByRole('button', { name: /^Mitglieder hinzufügen/ })
})
