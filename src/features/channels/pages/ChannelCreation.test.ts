/*
 * Plays through the founding of a group, from its name over its members to the finished channel,
 * and opens the lists of groups on the way. `page` is a bare router outlet, so the address alone
 * decides which screen is drawn. The platform is simulated: a test pushes rules that make a
 * request fail, changes its records directly, and afterwards reads which requests came in or which
 * groups exist. A rule has to be pushed before the click that is meant to meet it, and `times: 1`
 * lets the next try through.
 */
import { expect, it } from 'vitest'
import { createNew } from '@/models/chat/channels'
import { me } from '@/models/people/me'
import { users } from '@/models/people/users'
import { open } from '@tests/open'
import { createChannel, createMembership } from '../../../../sandbox/records/channel'
import { now } from '../../../../sandbox/times'

const page = { template: '<RouterView />' }

// One character is just below the minimum of 2, and 121 are just above the maximum of 120.
it.each([
  ['K', 'mindestens 2 Zeichen'],
  ['K'.repeat(121), 'höchstens 120 Zeichen'],
])('keeps a name that is too short or too long on its page', async (name, complaint) => {
  const { screen, user, router } = await open(page, { as: 'anna', at: '/channels/create/start' })
  const field = await screen.findByLabelText<HTMLInputElement>('Wie soll die Gruppe heißen?')
  await user.click(field)
  await user.paste(name)
  await user.keyboard('{Enter}')
  expect((await screen.findByRole('alert')).textContent).toContain(complaint)
  expect(router.currentRoute.value.name).toBe('create-channel-start')

  // The complaint has to go as soon as the name is right, before it is sent again. `AG` has
  // exactly the 2 characters that are needed.
  await user.clear(field)
  await user.paste('AG')
  await expect.poll(() => screen.queryByRole('alert')).toBeNull()
  await user.keyboard('{Enter}')
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/channels/create/users?channel_name=AG')
})

it('shows groups of a similar name, asked for once after the last key', async () => {
  const { screen, user, platform } = await open(page, { as: 'anna', at: '/channels/create/start' })
  await screen.findByRole('heading', { name: 'Gruppen, die es schon gibt' })
  // The page has already asked for its first list by now. Emptying the record leaves only the
  // requests that typing causes.
  platform.received = []
  await user.type(screen.getByLabelText('Wie soll die Gruppe heißen?'), 'Schul')
  await screen.findByRole('heading', { name: 'Ähnliche Gruppen, die es schon gibt' })
  await screen.findByRole('button', { name: 'Schulfest' })
  await expect.poll(() => screen.queryByRole('button', { name: 'Theater-AG' })).toBeNull()
  // Five keys lead to a single request with the whole word. Without the delay, shorter searches
  // such as `S` or `Sch` would turn up here too.
  expect(platform.received.map(({ path }) => path).filter((path) => path.includes('search='))).toEqual([
    '/users/7/channels?search=Schul&page=1&hide_conversations=true',
  ])
})

// A kind that the page does not know, like `others`, gets the general title and asks the platform
// for nothing.
it.each([
  ['/channels/type/7', '/users/7/channels?page=1&search=', 'Alle Gruppen'],
  ['/channels/type?channels=closed&entity=groups', '/users/7/channels/disabled?page=1&search=', 'Deaktivierte Gruppen'],
  ['/channels/type?channels=inactive', '/users/7/channels/chats?only_inactive=1&page=1&search=', 'Noch nicht aktiv'],
  ['/channels/type?channels=others', undefined, 'Alle Gruppen'],
])('lists at %s what %s answers', async (at, path, title) => {
  const { screen, platform } = await open(page, { as: 'anna', at })
  await screen.findByRole('heading', { name: title, level: 1 })
  const asked = () => platform.received.map((request) => request.path).filter((asked) => asked.includes('/channels'))
  await expect.poll(asked).toEqual(path ? [path] : [])
})

it('has the chosen members when the browser comes back to the page, and leaves nothing behind the new group', async () => {
  const { screen, user, router, sent } = await open(page, { as: 'anna', at: '/channels' })
  // The router counts its entries in `history.state`. This number is compared at the end to see
  // where the founding has led.
  const { position } = history.state as { position: number }
  const at = '/channels/create/users?channel_name=Klettern'
  await router.push(at)
  await screen.findAllByRole('checkbox')
  for (const tick of screen.getAllByRole('checkbox').slice(0, 4)) await user.click(tick)
  // Looked up anew at each call, since the buttons change with every removal.
  const chosen = () => screen.getAllByRole('button', { name: /Entfernen$/ })
  // the keyboard takes out one after the other
  chosen()[1]!.focus()
  // Of four people a, b, c and d, the focus is on b. The first Enter removes b and the focus
  // passes to c, the second removes c and it passes to d. Two are left, and d is now at index 1.
  await user.keyboard('{Enter}{Enter}')
  expect(chosen()).toHaveLength(2)
  expect(document.activeElement).toBe(chosen()[1])
  await user.click(screen.getByRole('button', { name: 'Zum nächsten Schritt' }))
  await screen.findByRole('button', { name: 'Mitglieder bearbeiten' })
  // Leaves for another screen and waits until the step is gone, so that coming back has to restore
  // the choice instead of finding it still drawn.
  await router.push('/more')
  await expect.poll(() => screen.queryByRole('button', { name: 'Mitglieder bearbeiten' })).toBeNull()

  router.back()
  await screen.findByRole('button', { name: 'Mitglieder bearbeiten' })
  await user.click(screen.getByRole('button', { name: 'Gruppe erstellen' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('channels')
  expect(sent('POST', '/channels/start')).toMatchObject([
    { name: 'Klettern', users: [expect.any(Number), expect.any(Number)] },
  ])
  // The position is that of the list from the beginning. The steps of the founding therefore lie
  // ahead of it in the history, and going back does not lead into them.
  expect(history.state).toMatchObject({ position })
  // The same address once more has to start without ticks: the choice survives a detour but not
  // the founding.
  await router.push(at)
  await screen.findAllByRole('checkbox')
  expect(screen.queryAllByRole('checkbox', { checked: true })).toEqual([])
})

it('offers a group, and no list of people, to somebody who may not write to one alone', async () => {
  const { screen, router } = await open(page, { as: 'anna', at: '/more' })
  // The right is taken away while another screen is open, so the page for creating is drawn
  // without it from the start.
  users.update(me.value!.id, { can: { ...me.value!.can, 'create-conversation': 0 } })
  await router.push('/channels/creation/list')
  await screen.findByRole('button', { name: 'Eine Gruppe mit Chat erstellen' })
  expect(screen.queryByRole('searchbox')).toBeNull()
})

it('founds a group after a failure of the platform also when there is another one of that name', async () => {
  const at = '/channels/create/users?channel_name=Klettern'
  const { screen, user, platform, router, sent } = await open(page, { as: 'anna', at })
  // This group exists before the first try and must not be taken for its result. It is founded
  // before the rule is pushed, or it would use up the 503 itself.
  await createNew({ is_public: true, name: 'Klettern', users: [8, 10] })
  platform.rules.push({ method: 'POST', path: '/channels/start', status: 503, times: 1 })
  await screen.findAllByRole('checkbox')
  for (const tick of screen.getAllByRole('checkbox').slice(0, 2)) await user.click(tick)
  await user.click(screen.getByRole('button', { name: 'Zum nächsten Schritt' }))
  const found = await screen.findByRole('button', { name: 'Gruppe erstellen' })
  await user.click(found)
  // The button is disabled while the request runs. A click before that ends would not count as a
  // second try.
  await expect.poll(() => found.ariaDisabled).not.toBe('true')
  await user.click(found)
  await expect.poll(() => router.currentRoute.value.name).toBe('channels')
  // The three are the group made above, the try that got the 503, and the one that succeeded.
  expect(sent('POST', '/channels/start')).toHaveLength(3)
})

// The numbers are members per group. Three ticked people and the founder make 4; with one person
// taken out before the second press it is 3.
it.each([
  ['one group when only the answer is lost', [], [4]],
  ['another group for others when nobody knows whether the first one has arrived', ['/users/7/channels'], [4, 3]],
])('founds %s', async (_, broken, expected) => {
  const at = '/channels/create/users?channel_name=Klettern'
  const { screen, user, platform, router } = await open(page, { as: 'anna', at })
  await screen.findAllByRole('checkbox')
  for (const tick of screen.getAllByRole('checkbox').slice(0, 3)) await user.click(tick)
  await user.click(screen.getByRole('button', { name: 'Zum nächsten Schritt' }))
  const found = await screen.findByRole('button', { name: 'Gruppe erstellen' })
  // With `arrives`, the platform carries the request out and only the answer is lost.
  platform.rules.push({ method: 'POST', path: '/channels/start', status: 0, arrives: true, times: 1 })
  // Breaks the list of groups as well, so the page cannot look up whether its group has arrived.
  // In the first case nothing is broken, and one press is enough.
  for (const path of broken) platform.rules.push({ path, status: 0, times: 1 })
  await user.click(found)
  if (broken.length) {
    await expect.poll(() => found.ariaDisabled).not.toBe('true')
    await user.click(screen.getAllByRole('button', { name: /Entfernen$/ })[0]!)
    await user.click(found)
  }
  await expect.poll(() => router.currentRoute.value.name).toBe('channels')
  const groups = platform.channels.filter(({ name }) => name === 'Klettern')
  expect(groups.map(({ members }) => members.length)).toEqual(expected)
})

it('leaves a group alone that a colleague has founded by the same name after a failure', async () => {
  const at = '/channels/create/users?channel_name=Klettern'
  const { screen, user, platform, router } = await open(page, { as: 'anna', at })
  await screen.findAllByRole('checkbox')
  for (const tick of screen.getAllByRole('checkbox').slice(0, 2)) await user.click(tick)
  await user.click(screen.getByRole('button', { name: 'Zum nächsten Schritt' }))
  const found = await screen.findByRole('button', { name: 'Gruppe erstellen' })
  // Without `arrives`, nothing was founded this time.
  platform.rules.push({ method: 'POST', path: '/channels/start', status: 0, times: 1 })
  await user.click(found)
  await expect.poll(() => found.ariaDisabled).not.toBe('true')
  const members = [createMembership(8, { is_admin: true }), ...[7, 10, 12].map((id) => createMembership(id))]
  // The colleague's group has the same name, is just as new and has the user among its members.
  // Only who belongs to it and who leads it tell it apart.
  const theirs = createChannel(platform.nextId(), { name: 'Klettern', created_at: now(), members })
  platform.channels.push(theirs)
  await user.click(found)
  await expect.poll(() => router.currentRoute.value.name).toBe('channels')
  expect(theirs.members).toHaveLength(4)
  // The second press has to found a group of its own beside this one, whose four members stay as
  // they were.
  expect(platform.channels.filter(({ name }) => name === 'Klettern')).toHaveLength(2)
})
