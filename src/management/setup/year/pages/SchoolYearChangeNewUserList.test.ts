/*
 * Follows a list of users from the choice of a file through upload, replacement and removal. The
 * rule behind most tests is that the way on is open only while the file that shows is the one the
 * platform has. Uploads and removals are counted by the requests sent, and a colleague's upload is
 * made through ManagementApi, past the page.
 */
import { within } from '@testing-library/dom'
import { afterEach, expect, it, vi } from 'vitest'
import { ManagementApi } from '@/api/ManagementApi'
import { clock } from '../../../../../sandbox/clock'
import { schoolYearStart } from '../../../../../sandbox/records/school'
import { open } from '@tests/open'
import { openWithList, school } from '@tests/newYear'
import SchoolYearChangeNewUserList from './SchoolYearChangeNewUserList.vue'

// it draws on a canvas, which jsdom lacks
vi.mock('../../../shared/import/AnimationPlayer.vue', () => ({ default: { render: () => null } }))
afterEach(() => void vi.useRealTimers())

const upload = `/management/schools/${school}/csv-import/import-users`
const at = `/management/${school}/users-compare/schoolyear-change/new-users-list`
/**
 * Puts the header above the lines and names the file Neue.csv, the name by which tests recognise a
 * stored list.
 */
const listOf = (...people: string[]) => new File([['type;acr;firstname;lastname', ...people].join('\n')], 'Neue.csv')
/**
 * Months count from zero, so this is 5 July at ten o'clock, local time.
 */
const july = new Date(schoolYearStart(1), 6, 5, 10)
/**
 * Queries at each call, so a file input that has been rendered anew is found as well.
 */
const chooser = () => document.querySelector<HTMLInputElement>('#upload-input')!

it('sends a list with both school years, and goes on only once the platform has the one that shows', async () => {
  vi.useFakeTimers({ now: july, toFake: ['Date'] })
  clock.move(july)
  const { screen, user, sent, router } = await open(SchoolYearChangeNewUserList, { as: 'ada', at })
  await screen.findByRole('button', { name: 'Datei auswählen' })
  const next = screen.getByRole('button', { name: /^Weiter/ })
  // Both lines are wrong, one for its missing first name, the other for the type pupil, hence two
  // messages below.
  await user.upload(chooser(), listOf('student;8b;;Keller', 'pupil;8b;Ben;Keller'))
  await user.click(await screen.findByRole('button', { name: 'Hochladen' }))
  await expect.poll(() => screen.queryAllByText(/^- Zeile \d/)).toHaveLength(2)

  await user.upload(chooser(), listOf('student;8b;Ben;Keller'))
  await user.click(await screen.findByRole('button', { name: 'Hochladen' }))
  await screen.findByText('Datei hochgeladen')
  // The refused list was sent too, so the last request is the one that counts.
  const form = sent('POST', upload).at(-1)
  // Form fields travel as strings, so the ids are compared as '2' and '3'.
  expect(form).toMatchObject({ old_schoolyear_id: '2', new_schoolyear_id: '3' })
  expect(next).toHaveProperty('disabled', false)

  await user.upload(chooser(), listOf('student;8b;Cem;Yilmaz'))
  // Choosing a file is enough to close the way on, before anything is uploaded: the platform still
  // has the list with Ben.
  await expect.poll(() => next).toHaveProperty('disabled', true)
  expect(router.currentRoute.value.name).toBe('new-users-list')
})

it('shows a list of before, and leads on after five seconds', async () => {
  const { screen, user, router } = await openWithList(SchoolYearChangeNewUserList, 'new-users-list', [
    'student;8b;Ben;Keller',
  ])
  await screen.findByText('Neue.csv')
  expect(screen.getByRole('link', { name: /^Zurück/ }).getAttribute('aria-disabled')).toBe('true')
  // Faked only after the page has loaded. With shouldAdvanceTime the faked timers also move along
  // with real time, so waiting for elements does not hang.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  await user.click(screen.getByRole('button', { name: /^Weiter/ }))
  await screen.findByText(/^Aktualisiere Datenbank/)
  await vi.advanceTimersByTimeAsync(4000)
  expect(router.currentRoute.value.name).toBe('new-users-list')
  // 4000 and 1500 ms make 5500, just past the five seconds; after the first 4000 the page must
  // still be there.
  await vi.advanceTimersByTimeAsync(1500)
  await expect.poll(() => router.currentRoute.value.name).toBe('auto-matches')
})

it('keeps another list that was chosen while one was on its way', async () => {
  vi.useFakeTimers({ now: july, toFake: ['Date'] })
  clock.move(july)
  const { screen, user, platform, sent } = await open(SchoolYearChangeNewUserList, { as: 'ada', at })
  await screen.findByRole('button', { name: 'Datei auswählen' })
  // Holds back one upload by 200 ms, long enough to choose the second file meanwhile.
  platform.rules.push({ path: upload, delay: 200, times: 1 })
  await user.upload(chooser(), listOf('student;8b;Ben;Keller'))
  await user.click(await screen.findByRole('button', { name: 'Hochladen' }))
  await user.upload(chooser(), new File(['type;acr;firstname;lastname'], 'Bessere.csv'))
  // The button is free again once the first upload is over, so the expectations below see its
  // outcome.
  await expect.poll(() => screen.getByRole('button', { name: 'Hochladen' }).ariaDisabled).toBeNull()
  expect(sent('POST', upload)).toHaveLength(1)
  screen.getByText('Bessere.csv')
  // The platform has Neue.csv while Bessere.csv shows, so the way on stays closed.
  expect(screen.getByRole('button', { name: /^Weiter/ })).toHaveProperty('disabled', true)
})

it('replaces a list only after a question, also one that a colleague has sent since the page was opened', async () => {
  vi.useFakeTimers({ now: july, toFake: ['Date'] })
  clock.move(july)
  const { screen, user, sent } = await open(SchoolYearChangeNewUserList, { as: 'ada', at })
  await screen.findByRole('button', { name: 'Datei auswählen' })
  const theirs = new FormData()
  // Wraps the file in another one only to give it a name of its own, which the question has to
  // show.
  theirs.append('csv_file', new File([listOf('student;8b;Ben;Keller')], 'Vom Sekretariat.csv'))
  await ManagementApi.postCsvImportUsers(school, theirs)
  await user.upload(chooser(), listOf('student;8b;Cem;Yilmaz'))
  await user.click(await screen.findByRole('button', { name: 'Hochladen' }))
  const question = within(await screen.findByRole('dialog', { name: 'Liste ersetzen?' }))
  question.getByText('Vom Sekretariat.csv')
  // This one request is the colleague's; the page has sent nothing before the answer to its
  // question.
  expect(sent('POST', upload)).toHaveLength(1)
  await user.click(question.getByRole('button', { name: 'Ersetzen' }))
  await screen.findByText('Datei hochgeladen')
  expect(sent('POST', upload)).toHaveLength(2)
})

it('removes the list that the platform has only after a question, and never with another file', async () => {
  const { screen, user, sent } = await openWithList(SchoolYearChangeNewUserList, 'new-users-list', [])
  const removed = () => sent('DELETE', `/management/schools/${school}/csv-import`)
  await screen.findByText('Neue.csv')
  await user.upload(chooser(), new File(['x'], 'Falsche.csv'))
  await screen.findByText('Falsche.csv')
  // Drops only the file just chosen, and the stored list shows again. The second press is the one
  // that concerns the platform.
  await user.click(screen.getByRole('button', { name: 'Löschen' }))
  await screen.findByText('Neue.csv')
  await user.click(screen.getByRole('button', { name: 'Löschen' }))
  // Searches within the dialog, since its button has the same name as the one on the page.
  const question = within(await screen.findByRole('dialog', { name: 'Liste löschen?' }))
  expect(removed()).toEqual([])
  await user.click(question.getByRole('button', { name: 'Löschen' }))
  await screen.findByRole('button', { name: 'Datei auswählen' })
  expect(removed()).toHaveLength(1)
  expect(screen.getByRole('button', { name: /^Weiter/ })).toHaveProperty('disabled', true)
})
