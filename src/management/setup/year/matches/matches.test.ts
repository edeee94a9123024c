/*
 * Plays through the steps in which leftover accounts and lines of the new list are settled,
 * against a simulated platform. openStep uploads a small list, opens a step and returns helpers
 * that search, find rows and press buttons inside one row. A colleague's work is imitated by
 * calling ManagementApi directly, past the page, so that its rows are out of date when the next
 * button is pressed. Most expectations read the text of a row, which follows from what adjust and
 * joinFreed in useMatches make of it after a decision.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { ManagementApi } from '@/api/ManagementApi'
import { openWithList, school } from '@tests/newYear'
import { open } from '@tests/open'
import SchoolYearChangeConfirmGraduates from '../pages/SchoolYearChangeConfirmGraduates.vue'

/** There are two pupils named Cem Yilmaz. */
async function openStep(step: 'confirm-graduates' | 'confirm-new-students', people: string[]) {
  // The callback turns account 18 into the second Cem Yilmaz; the test with the colleague relies
  // on that id.
  const opened = await openWithList(SchoolYearChangeConfirmGraduates, step, people, (platform) =>
    Object.assign(platform.person(18)!, { firstname: 'Cem', lastname: 'Yilmaz', grade_id: 1 }),
  )
  const { screen, user } = opened
  // The box is cleared first, or the new name would be typed behind the one searched before.
  const search = async (name: string) => {
    await user.clear(await screen.findByRole('searchbox'))
    await user.type(screen.getByRole('searchbox'), `${name}{Enter}`)
  }
  /** The rows of everybody with a name, as they are by now. */
  const rowsOf = async (name: string) =>
    (await screen.findAllByText(name, { selector: '.match__known b' })).map((found) => found.closest('li')!)
  // Looks the row up anew at each call and takes the first if several people share the name.
  const rowOf = async (name: string) => (await rowsOf(name))[0]!
  // Searches inside the row, because other rows can have a button of the same name.
  const press = async (row: HTMLElement, name: string) => user.click(await within(row).findByRole('button', { name }))
  return { ...opened, search, rowsOf, rowOf, press }
}
const textOf = ({ textContent }: HTMLElement) => textContent

it('asks before twins take the same line of the list from each other', async () => {
  const { screen, user, search, rowsOf, press } = await openStep('confirm-graduates', [
    'student;8b;Cem;Yilmaz',
    'student;6a;Cem;Yilmaz',
  ])
  await search('Cem Yilmaz')
  // Both elements are kept through the whole test, so rows have to be updated in place, not
  // replaced, when a decision changes them.
  const [one, other] = (await rowsOf('Cem Yilmaz')) as HTMLElement[] as [HTMLElement, HTMLElement]
  await press(one, 'Vorschlag übernehmen')
  await expect.poll(() => textOf(one)).toContain('Manuell verknüpft')
  await press(other, 'Vorschlag übernehmen')
  const question = await screen.findByRole('dialog', { name: 'Achtung: Eintrag bereits zugewiesen' })
  // First the line in question, of class 8b, then the account that holds it by now, which is still
  // in 7b.
  expect([...question.querySelectorAll('b')].map(textOf)).toEqual(['Cem Yilmaz, 8b', 'Cem Yilmaz, 7b'])
  await user.click(within(question).getByRole('button', { name: 'Okay, Zuweisung aufheben' }))
  await expect.poll(() => textOf(other)).toContain('Manuell verknüpft')
  // adjust takes the line from the merged row of the former owner and sets it to DELETE.
  expect(textOf(one)).toContain('Nicht in neuer Nutzerliste gefunden')

  await press(one, 'Name in neuer Nutzerliste suchen')
  await user.click(await screen.findByRole('option', { name: 'Cem Yilmaz 6a' }))
  await expect.poll(() => textOf(one)).toContain('Cem Yilmaz, 6a')
  // The lines differ in uuid, so linking 6a leaves the row that holds 8b as it was.
  expect(textOf(other)).toContain('Cem Yilmaz, 8b')
})

it('asks also when it was a colleague who has given the line to somebody else', async () => {
  const { screen, search, rowsOf, press } = await openStep('confirm-graduates', ['student;8b;Cem;Yilmaz'])
  await search('Cem Yilmaz')
  // This has to be the twin that is not account 18: for 18 itself the line would already be its
  // own, and no question would come up.
  const [one] = await rowsOf('Cem Yilmaz')
  const { data } = await ManagementApi.getCsvImportSearchUsers(school, 'Cem')
  const [line] = Object.values(data)
  // The page does not learn of this link. Only the search that upToDate makes before sending finds
  // the line's new owner.
  await ManagementApi.postCsvImportMergeUser(school, 18, { csv_uuid: line!.uuid })
  await press(one!, 'Vorschlag übernehmen')
  await screen.findByRole('dialog', { name: 'Achtung: Eintrag bereits zugewiesen' })
})

it('keeps the link that a colleague has made of an account meanwhile', async () => {
  const { screen, platform, search, rowOf, press } = await openStep('confirm-graduates', ['student;8b;Neu;Name'])
  await search('Ben Keller')
  const ben = await rowOf('Ben Keller')
  const { data } = await ManagementApi.getCsvImportSearchUsers(school, 'Neu')
  // Links account 8, Ben Keller, while his row on the page still shows no line.
  await ManagementApi.postCsvImportMergeUser(school, 8, { csv_uuid: Object.values(data)[0]!.uuid })
  await press(ben, 'Account behalten')
  await screen.findByText('Neu Name, 8b')
  // The platform names a line for Ben where the page shows none, so isStillOpen ends the decision
  // before anything is sent.
  expect(platform.received.filter(({ path }) => path.includes('/keep/'))).toEqual([])
})

it('leads to the first suggestion, however far down the list it stands', async () => {
  // Zoey on the list and Zoe among the accounts are alike enough for a suggestion, but not for a
  // match without a question.
  const people = ['student;8b;Zoey;Zuletzt']
  const { screen, user } = await openWithList(
    SchoolYearChangeConfirmGraduates,
    'confirm-graduates',
    people,
    (platform) =>
      Object.assign(platform.people.filter(({ school_id, type }) => school_id === 3 && type === 'STUDENT')[60]!, {
        firstname: 'Zoe',
        lastname: 'Zuletzt',
      }),
  )
  await screen.findByText('Anna Weber')
  // Anna's row has been awaited, so this speaks of a loaded list: the suggestion is not among the
  // rows shown first.
  expect(screen.queryByRole('button', { name: 'Vorschlag übernehmen' })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Eltern prüfen und weiter' }))
  await screen.findByRole('button', { name: 'Vorschlag übernehmen' })
})

it('does not go on while somebody has a suggestion, on whatever page, and then asks about the parents', async () => {
  // One line, Cemal, is suggested to both accounts named Cem Yilmaz, so two suggestions have to be
  // settled.
  const { screen, user, platform, search, rowsOf, rowOf, press, router } = await openStep('confirm-graduates', [
    'student;8b;Cemal;Yilmaz',
  ])
  await search('Ben Keller')
  const ben = await rowOf('Ben Keller')
  await user.click(screen.getByRole('button', { name: 'Eltern prüfen und weiter' }))
  // Waits until the press has led to another request for the status, before the search changes the
  // list.
  await expect.poll(() => platform.received.filter(({ path }) => path.endsWith('/status')).length).toBe(2)
  await search('Cem Yilmaz')
  const [one, last] = await rowsOf('Cem Yilmaz')
  await press(one!, 'Vorschlag verwerfen und anders entscheiden')
  await press(one!, 'Account behalten')
  await expect.poll(() => textOf(one!)).toContain('Wird behalten')
  // Ben's row has gone with the new search, and no question about parents has come up while a Cem
  // was unsettled.
  expect([ben.isConnected, screen.queryByRole('dialog')]).toEqual([false, null])

  // nobody complains of a suggestion whose answer is on its way
  const answer = platform.hold(`/management/schools/${school}/csv-import/delete/*`)
  await press(last!, 'Vorschlag verwerfen und anders entscheiden')
  await user.click(screen.getByRole('button', { name: 'Eltern prüfen und weiter' }))
  // Leaves the page 50 ms to complain or go on too early while the answer is held; only then is it
  // released.
  await new Promise((passed) => setTimeout(passed, 50))
  answer()
  const parents = within(await screen.findByRole('dialog'))
  await user.type(await parents.findByRole('searchbox'), 'Cora{Enter}')
  const keep = await parents.findByRole('button', { name: 'Eltern-Account behalten' })
  // Ben is not on the list, so the parent's account is up for a decision too, and the child's name
  // and class tell whose it is.
  expect(keep.closest('li')!.textContent).toContain('Elternteil von Ben Keller, 7b')
  await user.click(keep)
  await expect.poll(() => keep.getAttribute('aria-pressed')).toBe('true')
  await user.click(parents.getByRole('button', { name: 'Weiter zur Bestätigung neuer Nutzer' }))
  await expect.poll(() => router.currentRoute.value.name).toBe('confirm-new-students')
})

it('gives a name on the list a new account again when its account goes to another one', async () => {
  const { screen, user, rowOf, press } = await openStep('confirm-new-students', [
    'student;5a;Neu;Eins',
    'student;5a;Neu;Zwei',
  ])
  // Works for both lines alike; the option is matched by its beginning only, as more text may
  // follow the name.
  const link = async (row: HTMLElement) => {
    await press(row, 'Account suchen')
    await user.type(await screen.findByRole('combobox'), 'Ben Keller')
    await user.click(await screen.findByRole('option', { name: /^Ben Keller/ }))
  }
  const [one, two] = await Promise.all([rowOf('Neu Eins'), rowOf('Neu Zwei')])
  await link(one)
  await expect.poll(() => textOf(one)).toContain('Ben Keller, 7b')
  await link(two)
  // The question names the account and the line that has it so far, which is linkedTo in the
  // decision.
  expect((await screen.findByRole('dialog', { name: /Account bereits/ })).textContent).toMatch(/Ben Keller.*Neu Eins/)
  await user.click(screen.getByRole('button', { name: 'Okay, Zuweisung aufheben' }))
  await expect.poll(() => textOf(two)).toContain('Manuell verknüpft')
  // adjust finds the same account in another merged row and sets that row back to NEW.
  expect(textOf(one)).toContain('Neuer Account wird erstellt')
  await press(two, 'ändern')
  await expect.poll(() => textOf(two)).toContain('Neuer Account wird erstellt')
})

it('shows who has lost his line to somebody else, though nothing had to be decided about him before', async () => {
  const { screen, user, search, rowOf, press } = await openStep('confirm-graduates', ['teacher;BER;Timo;Berg'])
  await search('Ben Keller')
  await press(await rowOf('Ben Keller'), 'Name in neuer Nutzerliste suchen')
  await user.click(await screen.findByRole('option', { name: /^Timo Berg/ }))
  await user.click(await screen.findByRole('button', { name: 'Okay, Zuweisung aufheben' }))
  await expect.poll(async () => textOf(await rowOf('Ben Keller'))).toContain('Timo Berg')
  // Timo had no row before, since his line fitted his account. joinFreed adds one, even though the
  // search was for Ben.
  expect(textOf(await rowOf('Timo Berg'))).toContain('Nicht in neuer Nutzerliste gefunden')
})

it('shows a name on the list that has lost its account to another one, and would get a new one unseen', async () => {
  const { screen, user, rowOf, press } = await openStep('confirm-new-students', [
    'student;5a;Neu;Eins',
    'teacher;BER;Timo;Berg',
  ])
  await press(await rowOf('Neu Eins'), 'Account suchen')
  await user.type(await screen.findByRole('combobox'), 'Timo Berg')
  await user.click(await screen.findByRole('option', { name: /^Timo Berg/ }))
  await user.click(await screen.findByRole('button', { name: 'Okay, Zuweisung aufheben' }))
  // The same the other way round: here joinFreed adds the line that lost its account, as an entry
  // without a user.
  expect(textOf(await rowOf('Timo Berg'))).toContain('Neuer Account wird erstellt')
})

it('leads back to the beginning when another window has removed the list', async () => {
  // Opened without openWithList, so the platform has no list when the page asks for it.
  const { router } = await open(SchoolYearChangeConfirmGraduates, {
    as: 'ada',
    at: `/management/${school}/users-compare/schoolyear-change/confirm-graduates`,
  })
  await expect.poll(() => router.currentRoute.value.name).toBe('school-year-change-introduction')
})
