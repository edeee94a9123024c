/*
 * Covers the page "More": which areas it offers, where the administration leads, and how links of
 * the school are opened, sorted and deleted. The first test calls areasOf directly, and the others
 * mostly press buttons on the page. For the links they compare the store schoolLinks with the list
 * on the platform, which linksOf gives; changing that list directly plays the part of somebody
 * else.
 */
import { expect, it, vi } from 'vitest'
import { complaints } from '@/core/notices/notices'
import { fetchAllLinksBySchool, reorder, schoolLinks } from '@/models/news/schoolLinks'
import { me, mySchool } from '@/models/people/me'
import { schools } from '@/models/people/schools'
import { users } from '@/models/people/users'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { open } from '@tests/open'
import { linksOf } from '../../../../sandbox/areas/links'
import { areasOf } from '../hub/areas'
import More from './More.vue'

it('offers what the user, the school and its class book allow', async () => {
  // Draws nothing; only the signed-in user and the school are needed.
  await open(() => null, { as: 'ben' })
  // Gives the same rights to user, school and class book, so each area finds its right wherever it
  // asks for it. The options set what is not a right.
  const names = (rights: string[], { method = '', classbook = true, channels = false } = {}) => {
    const allowed = Object.fromEntries(rights.map((right) => [right, 1]))
    // The id is set to 1 to match active_schoolyear_id below; otherwise the class book would not
    // belong to the active year.
    const year = { ...mySchool.value!.timetable!.schoolyears[0]!, id: 1 }
    users.update(me.value!.id, { can: allowed })
    schools.update(mySchool.value!.id, {
      can: allowed,
      auth_driver: { method },
      properties: { channels: String(Number(channels)) },
      timetable: {
        active_schoolyear_id: 1,
        schoolyears: [{ ...year, classbook: classbook ? { id: 5, can: allowed } : null }],
      },
    })
    return areasOf(me.value!, mySchool.value!, false, '#').map(({ name }) => name)
  }
  expect(names([])).toEqual([])
  // With both rights the planner gives way to the administration.
  expect(names(['manage-users', 'view-timetable-planner'])).toEqual(['admin_panel'])
  expect(names(['view-timetable-planner'], { channels: true })).toEqual(['kivo_planner', 'cloud'])
  const classbook = ['view-sick-notes', 'view-classbook-overview']
  expect(names(classbook)).toEqual(['sick_notes', 'classbook'])
  // Without a class book neither area is left, although the user still has the rights.
  expect(names(classbook, { classbook: false })).toEqual([])
  // The order is that of the table in areasOf, not that of the rights given.
  expect(names(['totp-2fa', 'manage-store-links'], { method: 'fujitsu' })).toEqual([
    'authenticator',
    'fujitsu',
    'kivoplus',
  ])
})

// Only a stored "true" skips the hint on phones. The text "false" must not, though as a string
// that is not empty it would count as true. Other devices never see the hint.
it.each([
  ['Android', '', /^\/more\/administration$/],
  ['Android', 'true', /^\/management\//],
  ['Android', 'false', /^\/more\/administration$/],
  ['Windows', '', /^\/management\//],
])('leads from %s to the administration, with "%s" stored', async (device, skips, address) => {
  // Device and storage are prepared before the page opens, as the address is settled when the link
  // is drawn.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(device)
  if (skips) localStorage.setItem('skipAdminNotification', skips)
  const { screen } = await open(More, { as: 'ada' })
  const link = await screen.findByRole('link', { name: /Administration/ })
  expect(link.getAttribute('href')).toMatch(address)
})

it('opens the links of the school, but no address that could run code', async () => {
  // Records the addresses and keeps the bridge from opening anything.
  const opened = vi.spyOn(nativeBridge, 'openUrlInAppBrowser').mockResolvedValue()
  const { screen, user } = await open(More, { as: 'ben' })
  await user.click(await screen.findByRole('link', { name: /Speiseplan/ }))
  // Goes straight into the store, past the form that would refuse such an address.
  schoolLinks.insert({ uuid: 'a', name: 'Falle', link: 'javascript:alert(1)' })
  const trap = await screen.findByRole('link', { name: /Falle/ })
  expect(trap.getAttribute('href')).toBe('#')
  await user.click(trap)
  // Holds the calls of both clicks: the second one has added nothing.
  expect(opened.mock.calls).toEqual([['https://mensa.goethe.example']])
  expect(screen.queryByRole('button', { name: 'Bearbeiten' })).toBeNull()
})

it('sorts links by their buttons, and sends the whole order again after a refusal', async () => {
  const { screen, user, sent, platform } = await open(More, { as: 'ada' })
  await user.click(await screen.findByRole('button', { name: 'Bearbeiten' }))
  const down = await screen.findByRole('button', { name: '„Speiseplan“ nach unten schieben' })
  platform.rules.push({ path: '/links/reorder', status: 500, times: 1 })
  await user.click(down)
  await vi.waitFor(() => expect(complaints).toHaveLength(1))
  // The focus stays on the button although the list has moved, so that somebody with a keyboard
  // can go on pressing.
  expect(document.activeElement).toBe(down)
  // The refused move was kept on the page: this second press takes the link from the middle to the
  // end, and its request carries both moves.
  await user.click(down)
  await vi.waitFor(() => expect(sent('PUT', '/links/reorder')).toHaveLength(2))
  await vi.waitFor(() =>
    expect(schoolLinks.all().map(({ name }) => name)).toEqual(['Schulbücherei', 'Materialien', 'Speiseplan']),
  )
  // At the end of the list there is nowhere to go, so no third request follows.
  await user.click(down)
  expect(sent('PUT', '/links/reorder')).toHaveLength(2)
})

it('keeps a link where its last press has put it, however late the answers come', async () => {
  const { screen, user, sent, platform } = await open(More, { as: 'ada' })
  await user.click(await screen.findByRole('button', { name: 'Bearbeiten' }))
  const down = await screen.findByRole('button', { name: '„Speiseplan“ nach unten schieben' })
  // Keeps the answers back until answer is called, so both presses happen before the first one is
  // confirmed.
  const answer = platform.hold('/links/reorder')
  await user.click(down)
  await user.click(down)
  answer()
  // Reads the drawn list, which could differ from the store while answers are pending.
  const names = () => [...document.querySelectorAll('.link-to-edit strong')].map(({ textContent }) => textContent)
  const wanted = ['Schulbücherei', 'Materialien', 'Speiseplan']
  await vi.waitFor(() => expect(schoolLinks.all().map(({ name }) => name)).toEqual(wanted))
  await vi.waitFor(() => expect(sent('PUT', '/links/reorder')).toHaveLength(2))
  // Leaves time for a late answer to put the link back, which the two checks below would notice.
  await new Promise((passed) => setTimeout(passed, 50))
  expect(schoolLinks.all().map(({ name }) => name)).toEqual(wanted)
  expect(names()).toEqual(wanted)
})

// Own links and offers come from two addresses, but the answer to sorting holds both together. The
// next visit must not drop the offer because of that.
it('still has the offers of partners at the next visit, after all was sorted', async () => {
  const { platform } = await open(() => null, { as: 'ada' })
  const own = linksOf(platform).links
  const offer = { ...own[0]!, uuid: 'b', name: 'Lernkiste', partner_uuid: 'c', order: 9 }
  const lists = `/schools/${mySchool.value!.uuid}`
  platform.rules.push(
    { path: `${lists}/links`, status: 200, body: { data: own, meta: {} } },
    { path: `${lists}/partners`, status: 200, body: { data: [offer], meta: {} } },
    { path: '/links/reorder', status: 200, body: { data: [...own, offer], meta: {} } },
  )
  const visit = () => fetchAllLinksBySchool(me.value!)
  await visit()
  await reorder(schoolLinks.all())
  await visit()
  // Three links of the school and the one offer.
  expect(schoolLinks.all()).toHaveLength(4)
})

it('takes a link away that somebody else has deleted', async () => {
  const { screen, user, platform } = await open(More, { as: 'ada' })
  await user.click(await screen.findByRole('button', { name: 'Bearbeiten' }))
  // Removed on the platform only; the page still shows the link and tries to delete it.
  linksOf(platform).links.shift()
  await user.click(await screen.findByRole('button', { name: 'Link löschen: Speiseplan' }))
  await user.click(await screen.findByRole('button', { name: 'Ja, löschen' }))
  await vi.waitFor(() => expect(screen.queryByText('Speiseplan')).toBeNull())
})

it('deletes a link once the user is sure, and leads to the store for those of partners', async () => {
  const { screen, user, sent } = await open(More, { as: 'ada' })
  await user.click(await screen.findByRole('button', { name: 'Bearbeiten' }))
  // An offer is told by its partner_uuid: it gets a way to the store in place of a button for
  // deleting.
  schoolLinks.insert({ uuid: 'b', name: 'Lernkiste', partner_uuid: 'c', link: 'https://lernkiste.example', order: 9 })
  await screen.findByRole('link', { name: 'Gehe zu Kivo+' })
  expect(screen.queryByRole('button', { name: /Link löschen: Lernkiste/ })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Link löschen: Speiseplan' }))
  await user.click(await screen.findByRole('button', { name: 'Ja, löschen' }))
  await vi.waitFor(() => expect(screen.queryByText('Speiseplan')).toBeNull())
  // Three links and the inserted offer make four, less the deleted one.
  expect(schoolLinks.all()).toHaveLength(3)
  // The gap left in the order is not closed by a request.
  expect(sent('PUT', '/links/reorder')).toEqual([])
})
