/*
 * Plays through the page on which the periods of a school year get their timetables, with the
 * platform simulated. `openPeriods` prepares the second year of school 3, if wanted with an
 * uploaded timetable that still waits for a period. Changes are gathered on the page and go out
 * together in one PUT when they are saved, so the tests compare the requests sent with `plans`,
 * the platform's own state. Writing to `plans` in the middle of a test stands for what a colleague
 * does.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { RouterView } from 'vue-router'
import { complaints } from '@/core/notices/notices'
import { dayjs } from '@/core/utils/dates'
import { open } from '@tests/open'
import { schoolYearsOf } from '../../../../sandbox/records/school'
import { plansOf } from '../../../../sandbox/records/timetable-periods'
import { uuid } from '../../../../sandbox/records/uuid'

const base = `/management/${uuid('school', 3)}/periods/schoolyears`
const path = (rest = '') => `/timetables/3/years/${year}/periods${rest}`
/**
 * Also picks the second entry of the school years below; the two have to fit together.
 */
const year = 2

/** Ada's periods, for which a new timetable waits. */
async function openPeriods({ hasPending = true } = {}) {
  // Opens the page without a year at first. The platform exists from here on, and its plans can be
  // prepared before the year is visited and its periods are fetched.
  const opened = await open(RouterView, { as: 'ada', at: base })
  const { screen, user, platform, router } = opened
  const plans = plansOf(platform, schoolYearsOf(platform.schools.find(({ id }) => id === 3)!)[1]!)
  const pending = { id: 77, name: 'März.xml', meta: { displayname: 'März.xml', description: '' } }
  // The same object is listed among the groups and marked as pending, so it can be chosen like any
  // other timetable.
  if (hasPending) plans.groups.push((plans.pending = pending))
  await router.push(`${base}/${year}`)
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  // Looks inside the dialog only, because the page behind it can have a button of the same name,
  // such as 'Verwerfen'.
  const answer = async (name: string | RegExp) =>
    user.click(await within(await screen.findByRole('dialog')).findByRole('button', { name }))
  await screen.findByRole('button', { name: 'Neuer Stundenplan' })
  // Takes away the period that is shown, but only on the page. The platform learns of it with the
  // next save.
  const remove = async () => {
    await press('Aktionen für diese Periode')
    await user.click(await screen.findByRole('menuitem', { name: 'Löschen' }))
    await answer('Löschen')
    await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  }
  return { ...opened, plans, press, answer, remove }
}

it('makes a new timetable a period of its own, after a look at what it changes', async () => {
  const { screen, press, answer, platform, sent, plans } = await openPeriods()
  await press('Änderungen ansehen')
  await answer(/^34 Unterrichtsstunden/)
  await screen.findAllByText('Hinzugefügt')
  await answer('Schließen')
  await press('Neue Periode anlegen')
  await screen.findByRole('heading', { name: 'Periode X' })
  expect(screen.queryByText(/Ein neuer Stundenplan ist da/)).toBeNull()
  // Looking at the changes and then making a period of them asks for the comparison once. The
  // start of the path is compared because more may follow it.
  expect(platform.received.filter(({ path: asked }) => asked.startsWith(path('/get-diff')))).toHaveLength(1)

  await press('Speichern')
  await expect.poll(() => plans.pending).toBeNull()
  const today = dayjs().format('YYYY-MM-DD')
  // The list holds all periods, not just the new one: two that exist already and the third, which
  // begins today at midnight with the waiting timetable 77.
  expect(sent('PUT', path())).toMatchObject([
    { force: false, changes: [{}, {}, { begins_at: `${today} 00:00:00`, upload_group_id: 77 }] },
  ])
  // The new period has its number only after saving; until then it is called X.
  await screen.findByRole('heading', { name: 'Periode 3' })
  await vi.waitFor(() => expect(screen.queryByRole('button', { name: 'Speichern' })).toBeNull())
})

it('keeps what was changed when the platform refuses, and forces it only after a warning', async () => {
  const { screen, user, press, answer, platform, sent, plans } = await openPeriods()
  await press('Stundenplan Zweiter Stundenplan')
  await answer(/^Auswählen: Erster/)
  await answer('Schließen')
  await press('Speichern')
  await screen.findByRole('heading', { name: 'Stundenplan überschreiben?' })
  await press('Abbrechen')
  // Cancelling the warning must not undo the choice, or the user would have to begin again.
  await screen.findByRole('button', { name: 'Stundenplan Erster Stundenplan' })

  await press('Speichern')
  await press('Ja, überschreiben')
  await screen.findByRole('heading', { name: 'Stundenplan wirklich überschreiben?' })
  // Each press on save has sent one request without force. Saying yes to the first warning sends
  // nothing and leads to a second warning; only its confirmation forces.
  expect(sent('PUT', path())).toMatchObject([{ force: false }, { force: false }])
  await press('Überschreiben')
  const chosen = plans.groups[0]!.id
  const present = () => plans.periods[1]!.upload_group?.id
  await expect.poll(present).toBe(chosen)
  expect(sent('PUT', path())[2]).toMatchObject({ force: true })

  // who chooses none himself gets the timetable that waits
  await press('Änderungen ansehen')
  await press('Stundenplan überschreiben')
  await press('Überschreiben')
  await expect.poll(present).toBe(77)

  // what is simply broken cannot be forced
  await user.click(await screen.findByRole('button', { name: 'Stundenplan März.xml' }))
  await answer(/^Auswählen: Erster/)
  await answer('Schließen')
  // The list of complaints goes on growing, so the check below counts from here.
  const told = complaints.length
  // Without `times` the rule stays in place. This failure is no question of overwriting, so it
  // must end in a complaint and not in the dialog that offers force.
  platform.rules.push({ method: 'PUT', path: path(), status: 500, body: { data: null, meta: { errors: ['Kaputt'] } } })
  await press('Speichern')
  await expect.poll(() => complaints.length).toBe(told + 1)
  await screen.findByRole('button', { name: 'Stundenplan Erster Stundenplan' })
  expect(screen.queryByRole('dialog')).toBeNull()
})

it('leaves for another year only when the changes are saved or given up, and shows that year', async () => {
  const { screen, user, press, answer, remove, platform, router, plans } = await openPeriods({ hasPending: false })
  const goTo = async (label: RegExp) => {
    await press(/^\d{4}\/\d{4} ?Schuljahr/)
    await user.click(await screen.findByRole('menuitem', { name: label }))
  }
  const years = schoolYearsOf(platform.schools.find(({ id }) => id === 3)!).map(
    ({ meta }) => new RegExp(meta.shortname),
  )
  // Leaves an unsaved change behind, without which changing the year would raise no question.
  await remove()
  platform.rules.push({ method: 'PUT', path: path(), status: 500, times: 1 })
  await goTo(years[0]!)
  // The save fails here, so the change of year has to be called off as well; otherwise the removal
  // would be lost with the page.
  await answer('Speichern')
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  await screen.findByRole('button', { name: 'Speichern' })
  expect(router.currentRoute.value.path).toBe(`${base}/${year}`)

  await goTo(years[0]!)
  await answer('Speichern')
  await expect.poll(() => router.currentRoute.value.path).toBe(`${base}/1`)
  // One of the two periods was removed, and the platform knows that now.
  expect(plans.periods).toHaveLength(1)
  await screen.findByRole('heading', { name: 'Periode 1' })

  // a late answer about one year does not show under another
  plans.periods[0]!.meta.displayname = 'spät'
  const release = platform.hold(path())
  // The answer for this year is held, and the page has moved on to the first year before it is
  // released.
  await router.push(`${base}/${year}`)
  await router.push(`${base}/1`)
  await screen.findByRole('heading', { name: 'Periode 1' })
  release()
  // That something does not appear cannot be polled for, so the late answer gets a moment in which
  // it could do harm.
  await new Promise((passed) => setTimeout(passed, 50))
  expect(screen.queryByRole('heading', { name: 'Periode spät' })).toBeNull()
  await screen.findByRole('heading', { name: 'Periode 1' })
})

it('forgets a new timetable that a colleague has given a period meanwhile', async () => {
  const { screen, press, plans, sent } = await openPeriods()
  await press('Änderungen ansehen')
  await press('Stundenplan überschreiben')
  // The waiting timetable is given to a period on the platform while the page still offers it. The
  // page has to notice this after the confirmation, without sending a change of its own.
  plans.periods[1]!.upload_group = plans.pending!
  plans.pending = null
  await press('Überschreiben')
  await screen.findByRole('button', { name: 'Stundenplan März.xml' })
  await vi.waitFor(() => expect(screen.queryByText(/Ein neuer Stundenplan ist da/)).toBeNull())
  expect(sent('PUT', path())).toEqual([])
})

it('offers no overwriting when no period holds today', async () => {
  const { screen, press, answer, remove, sent } = await openPeriods()
  // The period removed is the one that holds today, so there is none left whose timetable could be
  // overwritten.
  await remove()
  await press('Änderungen ansehen')
  await screen.findByText('Heute gilt keine Periode')
  expect(screen.queryByRole('button', { name: 'Stundenplan überschreiben' })).toBeNull()
  await press('Neue Periode anlegen')
  await screen.findByRole('heading', { name: 'Periode X' })

  await press('Verwerfen')
  await answer('Verwerfen')
  // Discarding takes back both steps: the new period goes and the removed one returns.
  await screen.findByRole('heading', { name: 'Periode 2' })
  expect(screen.queryByRole('heading', { name: 'Periode X' })).toBeNull()
  expect(sent('PUT', path())).toEqual([])
})
