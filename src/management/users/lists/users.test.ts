/*
 * Opens the account lists of one school as a signed-in user and works them through roles and texts
 * on the screen, against a simulated platform. The platform records what it received, and the
 * tests bend it by holding replies, adding rules for a status or changing its people between two
 * clicks. Most expectations pair what the screen shows with the requests that were or were not
 * sent. The last test needs no page and calls the time calculation directly.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { allTexts } from '@/core/text/texts'
import { uuid } from '../../../../sandbox/records/uuid'
import { moment } from '../../../../sandbox/times'
import { getTimeUntilDeletion } from './timeUntilDeletion'

const page = { template: '<RouterView />' }
const school = uuid('school', 3)
const openList = (list: string) => open(page, { as: 'ada', at: `/management/${school}/users/${list}` })
const rows = () => [...document.querySelectorAll('tbody tr')]

it('finds somebody from the first page on, and keeps search, filters and page in the address', async () => {
  const { screen, user, router, platform } = await openList('users?page=3&grades=1')
  // The newest request whose path has `departments=` counts: reversing puts it first, and its
  // query is read back into an object. Without such a request the object is empty.
  const asked = () => {
    const [path = ''] = platform.received.flatMap(({ path }) => (path.includes('departments=') ? [path] : [])).reverse()
    return Object.fromEntries(new URLSearchParams(path.split('?')[1]))
  }
  const filter = await screen.findByRole('button', { name: 'Klassen: 1' })
  await expect.poll(() => rows().length).toBeGreaterThan(0)
  // The page opens on page 3 with one class chosen. Resetting inside the dialog has to clear that
  // choice before the search is typed, or `grades` would still be sent below.
  await user.click(filter)
  const dialog = within(await screen.findByRole('dialog'))
  await user.click(dialog.getByRole('button', { name: 'Filter zurücksetzen' }))
  await user.click(dialog.getByRole('button', { name: /Schließen/ }))
  await expect.poll(() => screen.queryByRole('dialog')).toBe(null)
  // The text holds characters with a meaning of their own in an address: unescaped, `&` would
  // start another parameter, `#` would end the query and `+` would be read as a space.
  await user.type(screen.getByRole('searchbox'), 'a & b#+')
  await screen.findAllByText('Kein Account zu „a & b#+“ gefunden')
  // The search has moved the list from page 3 to page 1, and the cleared classes are sent as an
  // empty string.
  expect(asked()).toMatchObject({ page: '1', search: 'a & b#+', grades: '' })
  // Page 1 and empty filters leave no trace in the address.
  await expect.poll(() => router.currentRoute.value.query).toEqual({ search: 'a & b#+' })
  // The link leads to the list that is open already, and following it must not lose the search.
  await user.click(screen.getByRole('link', { name: 'Alle Benutzer' }))
  expect(router.currentRoute.value.query).toEqual({ search: 'a & b#+' })
})

it('offers the filters also to who opens them before the list has come', async () => {
  // Another list is opened first, so that the hold is in place before the list of users is asked
  // for.
  const { screen, user, platform, router } = await openList('archived-users')
  const late = platform.hold(`/schools/${school}/users`)
  await router.push(`/management/${school}/users/users`)
  await user.click(await screen.findByRole('button', { name: 'Rollen: Alle' }))
  await screen.findByRole('dialog')
  // Only now does the reply with the options arrive, and the dialog that is open already has to
  // take them up.
  late()
  await screen.findByRole('checkbox', { name: 'Sekretariat' })
})

it('says that a list could not be loaded, and not that nobody is there', async () => {
  const { screen, platform, router } = await openList('archived-users')
  // The rule is added while another list is shown, so that the first request of the user list
  // meets it.
  platform.rules.push({ path: `/schools/${school}/users`, status: 0 })
  await router.push(`/management/${school}/users/users`)
  await screen.findByRole('button', { name: 'Neu laden' })
  expect(screen.queryByText('Hier gibt es keine Accounts')).toBe(null)
})

it('deletes for good only after two yeses, and keeps whom the platform does not delete', async () => {
  const { screen, user, sent, platform } = await openList('deleted-users')
  const press = async (name: string) =>
    user.click(within(await screen.findByRole('dialog')).getByRole('button', { name }))
  // Counted anew at each call, since the platform goes on recording.
  const deletions = () => platform.received.filter(({ method }) => method === 'DELETE').length
  await expect.poll(() => rows().length).toBe(5)
  // Takes the first row as it is at the moment of the call, because the table changes between the
  // rounds.
  const begin = () => user.click(within(rows()[0] as HTMLElement).getByRole('button', { name: 'Endgültig löschen' }))
  await begin()
  // had no name yet
  await within(await screen.findByRole('dialog')).findByText(/^Aktivierungscode: /)
  await press('Weiter')
  await screen.findByRole('dialog', { name: 'Sind Sie ganz sicher?' })
  // Refusing the second question must close it without any request.
  await press('Abbrechen')
  await expect.poll(() => screen.queryByRole('dialog')).toBe(null)
  expect(deletions()).toBe(0)

  // Only the first deletion is refused. The first round therefore still ends with 5 rows, and the
  // second, for the same first row, with 4.
  platform.rules.push({ path: '/users/hard-delete', status: 403, times: 1 })
  for (const left of [5, 4]) {
    await begin()
    await press('Weiter')
    await screen.findByRole('dialog', { name: 'Sind Sie ganz sicher?' })
    await press('Endgültig löschen')
    await expect.poll(() => screen.queryByRole('dialog')).toBe(null)
    await expect.poll(() => rows().length).toBe(left)
  }
  // The refused attempt counts too: one request for each round.
  expect(deletions()).toBe(2)
  expect(sent('PUT', '/users/recover')).toEqual([])
})

it('does not delete for good whom a colleague has restored meanwhile', async () => {
  const { screen, user, platform } = await openList('deleted-users')
  await expect.poll(() => rows().length).toBe(5)
  await user.click(screen.getAllByRole('button', { name: 'Endgültig löschen' })[0]!)
  // The people change while the first question is open, so the page still lists five accounts that
  // the platform no longer holds as deleted.
  for (const person of platform.people) if (person.state === 'DELETED') person.state = 'ACTIVE'
  await user.click(await screen.findByRole('button', { name: 'Weiter' }))
  const sure = await screen.findByRole('dialog', { name: 'Sind Sie ganz sicher?' })
  await user.click(within(sure).getByRole('button', { name: 'Endgültig löschen' }))
  // The list was read again and is empty, and no deletion was sent for the outdated row.
  await expect.poll(() => rows().length).toBe(0)
  expect(platform.received.filter(({ method }) => method === 'DELETE')).toEqual([])
})

it('counts the requests that still wait, also after other tabs, and after each answer', async () => {
  // Starts on a page outside the lists, so that the number on the tab has to come without the list
  // of requests having been opened.
  const { screen, user, router } = await open(page, { as: 'ada', at: `/management/${school}/user-creation-history` })
  await user.click(await screen.findByRole('link', { name: 'Benutzer' }))
  await user.click(await screen.findByRole('link', { name: /Löschanfragen 3/ }))
  const [first] = await screen.findAllByRole('button', { name: 'Löschanfrage annehmen' })
  await user.click(first!)
  await user.click(await screen.findByRole('button', { name: 'Annehmen' }))
  await screen.findByRole('link', { name: /Löschanfragen 2/ })
  // Hours are cut down to whole ones, so a span of 48 hours reads 47 as soon as a moment has
  // passed.
  await screen.findByText(/Deaktivierung in 4[78] Stunden/)
  expect(router.currentRoute.value.name).toBe('tt-management-users-deletion-request')
  await expect.poll(() => screen.queryByRole('dialog')).toBe(null)
})

it('does not turn a request down that a colleague has granted meanwhile', async () => {
  const { screen, user, platform } = await openList('deletion-request-users')
  const [first] = await screen.findAllByRole('button', { name: 'Löschanfrage ablehnen' })
  const asking = platform.people.filter(({ deletion_requested_at }) => deletion_requested_at)
  // Approves all open requests behind the page's back, after it has drawn its buttons for turning
  // them down.
  for (const person of asking) person.deletion_approved_at = moment(new Date())
  await user.click(first!)
  await user.click(await screen.findByRole('button', { name: 'Ablehnen' }))
  // The three rows now offer to stop the deletion, which shows that the list was read again
  // instead of the refusal being sent.
  await expect.poll(() => screen.queryAllByRole('button', { name: 'Löschung stoppen' }).length).toBe(3)
  expect(platform.received.filter(({ method }) => method === 'PUT')).toEqual([])
})

it('lets nobody wait for the answer to another request, and sends each once', async () => {
  const { screen, user, platform } = await openList('deletion-request-users')
  const answers = () => platform.received.flatMap(({ method, path }) => (method === 'PUT' ? [path] : []))
  await expect.poll(() => rows().length).toBe(3)
  const reject = async (index: number) => {
    const row = within(rows()[index] as HTMLElement)
    await user.click(row.getByRole('button', { name: 'Löschanfrage ablehnen' }))
  }
  // Keeps the first answer under way until `late` is called.
  const late = platform.hold('/users/*', { method: 'PUT' })
  await reject(0)
  await user.click(await screen.findByRole('button', { name: 'Ablehnen' }))
  // The question closes once the request is out and does not wait for its reply.
  await expect.poll(() => [answers().length, screen.queryByRole('dialog')]).toEqual([1, null])
  // A second click on the row whose answer is under way must not even open the question.
  await reject(0)
  expect(screen.queryByRole('dialog')).toBe(null)
  await reject(1)
  await user.click(await screen.findByRole('button', { name: 'Ablehnen' }))
  // The second account leaves the list although the first answer is still held.
  await expect.poll(() => rows().length).toBe(2)
  late()
  await expect.poll(() => rows().length).toBe(1)
  expect(new Set(answers()).size).toBe(2)
})

// Covers both sides of the change of unit: 179 minutes are cut to 2 hours, 60 are still one hour,
// 59.99 are cut to 59 minutes, and a time that has passed stays at 0 instead of going negative.
it.each([
  [2 * 60 + 59, '2 Stunden'],
  [60, '1 Stunde'],
  [59.99, '59 Minuten'],
  [-5, '0 Minuten'],
])('tells how long an approved deletion can be stopped, %s minutes before', async (minutes, text) => {
  // No page is opened here that would load the texts of the units.
  await allTexts('management')
  // a moment passes until it is read
  const { time, unit } = getTimeUntilDeletion(new Date(Date.now() + minutes * 60_000 + 50).toISOString())
  expect(`${time} ${unit}`).toBe(text)
})
