/*
 * Drives the form for links of the school, both for new links and for existing ones. The tests
 * compare three places: what the form shows, what sent has recorded for the platform, and what the
 * store schoolLinks holds afterwards. Where the form needs links to be there first, a ref named
 * begin keeps it from being drawn until they are.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { fetchAllLinksBySchool, schoolLinks } from '@/models/news/schoolLinks'
import { me } from '@/models/people/me'
import { open } from '@tests/open'
import { linksOf } from '../../../../sandbox/areas/links'
import LinkAddEditModal from './LinkAddEditModal.vue'

it('creates a link for some people, and none that could run code', async () => {
  const close = vi.fn()
  // Passing onClose to h listens to the close event of the form, which tells that saving is over.
  const { screen, user, sent } = await open(() => h(LinkAddEditModal, { onClose: close }), { as: 'ada' })
  const save = await screen.findByRole<HTMLButtonElement>('button', { name: 'Link erstellen' })
  await user.type(screen.getByLabelText('Name'), 'Mensa')
  await user.type(screen.getByLabelText('Beschreibung'), 'Was es heute gibt')
  await user.type(screen.getByLabelText('Link'), 'javascript:alert(1)')
  // The link drawn from the unfinished input already leads nowhere instead of running the script.
  expect(screen.getByRole('link', { name: /Mensa/ }).getAttribute('href')).toBe('#')
  await user.click(save)
  await screen.findByText(/Diese Internetadresse ist nicht vollständig/)
  expect(save.disabled).toBe(true)

  // Typing appends, so the refused address has to be cleared first.
  await user.clear(screen.getByLabelText('Link'))
  await user.type(screen.getByLabelText('Link'), 'https://mensa.example')
  // Switches off "for everybody"; the boxes for single groups exist only then.
  await user.click(screen.getByRole('switch'))
  await user.click(screen.getByRole('checkbox', { name: /Elternteile/ }))
  await user.click(save)
  await vi.waitFor(() => expect(close).toHaveBeenCalled())
  const link = { name: 'Mensa', link: 'https://mensa.example', color: 'blue', filters: ['PARENT'] }
  expect(sent('POST', '/links')).toEqual([expect.objectContaining(link)])
  expect(schoolLinks.all()).toMatchObject([link])
})

// No groups, null and all three mean the same: the switch is on and no box is ticked. Two groups
// are ticked as they stand, with the switch off.
it.each([
  [[], []],
  [null, []],
  [
    ['TEACHER', 'STUDENT'],
    ['TEACHER', 'STUDENT'],
  ],
  [['TEACHER', 'PARENT', 'STUDENT'], []],
])('opens a link for %o with the boxes %o ticked', async (filters, ticked) => {
  const link = { uuid: 'a', name: 'Mensa', filters }
  const { screen } = await open(() => h(LinkAddEditModal, { link }), { as: 'ada' })
  await screen.findByRole('button', { name: 'Link bearbeiten' })
  // The query variant gives an empty list where getAllBy would throw, as most of these cases have
  // no ticked box.
  const boxes = screen.queryAllByRole<HTMLInputElement>('checkbox', { checked: true })
  expect(boxes.map(({ value }) => value)).toEqual(ticked)
  expect(screen.getByRole<HTMLInputElement>('switch').checked).toBe(!ticked.length)
})

// The place is the highest order plus one, not the number of links: behind 4 and 7 comes 8, though
// there are only two.
it.each([
  [[0, 1], 2],
  [[4, 7], 8],
])('puts a new link behind those at %o', async (places, place) => {
  const begin = ref(false)
  const { screen, user, sent } = await open(() => begin.value && h(LinkAddEditModal), { as: 'ada' })
  schoolLinks.insertOrUpdate(places.map((order) => schoolLinks.make({ uuid: `link-${order}`, order })))
  begin.value = true
  await user.type(await screen.findByLabelText('Name'), 'Mensa')
  await user.type(screen.getByLabelText('Beschreibung'), 'Was es heute gibt')
  await user.type(screen.getByLabelText('Link'), 'https://mensa.example')
  await user.click(screen.getByRole('button', { name: 'Link erstellen' }))
  await expect.poll(() => sent('POST', '/links')).toMatchObject([{ order: place }])
})

// Name and address are copied from a link that the platform already has, so neither the form nor
// the retry may refuse a duplicate.
it('creates a link after a failure of the platform also when others have the same one', async () => {
  const begin = ref(false)
  const { screen, user, platform, sent } = await open(() => begin.value && h(LinkAddEditModal), { as: 'ada' })
  // Fills the store before the form is drawn, so that the page knows the link it is about to
  // double.
  await fetchAllLinksBySchool(me.value!)
  begin.value = true
  const { name, link } = linksOf(platform).links[0]!
  await user.type(await screen.findByLabelText('Name'), name)
  await user.type(screen.getByLabelText('Beschreibung'), 'Für die Eltern')
  await user.type(screen.getByLabelText('Link'), link)
  // Limited to POST, so that reading links is not affected.
  platform.rules.push({ method: 'POST', path: '/links', status: 503, times: 1 })
  const save = screen.getByRole('button', { name: 'Link erstellen' })
  await user.click(save)
  await expect.poll(() => save.ariaDisabled).not.toBe('true')
  await user.click(save)
  // The refused attempt and the repeated one.
  await expect.poll(() => sent('POST', '/links')).toHaveLength(2)
})

it('takes all three groups for everybody', async () => {
  const { screen, user } = await open(() => h(LinkAddEditModal, { link: { filters: ['TEACHER', 'STUDENT'] } }), {
    as: 'ada',
  })
  // The third tick completes the groups: the switch goes on by itself and the boxes disappear.
  await user.click(await screen.findByRole('checkbox', { name: /Elternteile/ }))
  await expect.poll(() => screen.getByRole<HTMLInputElement>('switch').checked).toBe(true)
  expect(screen.queryByRole('checkbox')).toBeNull()
})

it('keeps what a colleague has changed of a link meanwhile', async () => {
  const close = vi.fn()
  const begin = ref(false)
  // The function names link before its declaration below. That works only because begin is still
  // false and ends the expression early; drawn at once, it would throw a ReferenceError.
  const page = await open(() => begin.value && h(LinkAddEditModal, { link, onClose: close }), { as: 'ada' })
  const { screen, user, platform, sent } = page
  const [stored] = linksOf(platform).links
  // A copy, so that the change to stored below reaches the platform's link and not the one the
  // form was opened with.
  const link = { ...stored! }
  begin.value = true
  await user.type(await screen.findByLabelText('Beschreibung'), ', jeden Tag')
  stored!.name = 'Mensaplan'
  await user.click(screen.getByRole('button', { name: 'Link bearbeiten' }))
  await vi.waitFor(() => expect(close).toHaveBeenCalled())
  // The name comes from the colleague and the description from the user, who only appended to it.
  // Sending the form's old name would undo the colleague's change.
  const joined = { name: 'Mensaplan', description: 'Was es in der Mensa gibt, jeden Tag' }
  expect(sent('PUT', `/links/${stored!.uuid}`)).toMatchObject([joined])
})
