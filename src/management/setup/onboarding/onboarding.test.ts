/*
 * Runs the wizard for new schools as its users do, through the real router against the sandbox
 * platform. Each test sets on the platform how far school 3 has come, goes to a screen and lets
 * the wizard find the first step that is not done. From there it presses the buttons and compares
 * the route, the state of the way on and the requests sent. Failing answers are pushed as rules
 * just before the press that should meet them, since earlier requests could use them up.
 */
import { expect, it, vi } from 'vitest'
import { RouterView } from 'vue-router'
import * as notices from '@/core/notices/notices'
import { schools } from '@/models/people/schools'
import { open } from '@tests/open'
import { onboardingOf } from '../../../../sandbox/records/onboarding'
import { sourceOf } from '../../../../sandbox/records/timetable-source'
import { uuid } from '../../../../sandbox/records/uuid'

const school = uuid('school', 3)
const state = `/schools/${school}/onboarding`

/** A school whose first administrator has come so far. */
async function begin(done: object, { screen: name = 'start', provider = 'indiware-6' } = {}) {
  const opened = await open(RouterView, { as: 'ada' })
  const { platform, router } = opened
  // The found object is the sandbox's own record, so that writing to it changes what the platform
  // answers from now on.
  platform.schools.find(({ id }) => id === 3)!.state = 'ONBOARDING'
  // useOnboarding looks at the school's state once, at its setup, and leaves for the default route
  // unless it reads ONBOARDING. So this has to come before the push.
  schools.update(3, { state: 'ONBOARDING' })
  sourceOf(platform, 3).provider = provider
  // Steps that `done` does not name keep what the sandbox has for them.
  Object.assign(onboardingOf(platform, 3).done, done)
  await router.push(`/onboarding/${school}/${name}`)
  return {
    ...opened,
    // Polls, because the wizard may pass several screens before it rests on the present one.
    at: (route: string) => expect.poll(() => router.currentRoute.value.name).toBe(route),
    next: () => opened.screen.findByRole('button', { name: 'Weiter' }),
  }
}
/**
 * With these two done the wizard goes to the timetable. Two completed steps are also enough for
 * arrive() to put the earlier screens into the history.
 */
const behind = { PENDING: true, SCHOOL_UPDATED: true }

it('welcomes a new school, and lets it go on once its data are saved', async () => {
  const { screen, user, at, next, sent } = await begin({})
  await user.click(await screen.findByRole('button', { name: 'Schule jetzt einrichten' }))
  await at('onboarding-edit-school')
  await user.click(await next())
  // The press changed nothing: the step is not done and the screen has not freed the way yet.
  await at('onboarding-edit-school')
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  await expect.poll(async () => (await next()).ariaDisabled).toBeNull()
  await user.click(await next())
  await at('onboarding-web-interface-auto')
  // Going on marks a step only in the wizard's own data. Nothing is posted for it.
  expect(sent('POST', state)).toEqual([])
})

it('saves the school of those who plan here, although its timetable could not be published', async () => {
  const { screen, user, at, next, platform, sent } = await begin({ PENDING: true }, { provider: 'kivo-planner' })
  await at('onboarding-edit-school')
  // Only publishing fails. The push of the school year before it still gets through, so both
  // requests below are expected once.
  platform.rules.push({ path: '/timetables/editor/publish', status: 500 })
  await screen.findByRole('button', { name: /^Beginn: 01.08/ })
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await expect.poll(async () => (await next()).ariaDisabled).toBeNull()
  expect(sent('POST', '/timetables/editor/push/timetable_meta')).toHaveLength(1)
  expect(sent('PUT', `/schools/${school}`)).toHaveLength(1)
  await user.click(await next())
  // standing() counts only the steps the platform names for a school, so here the accounts follow
  // the school's data directly, without an upload.
  await at('onboarding-import-users')
})

it('saves the school year of its project also for who presses before that has come', async () => {
  const { screen, user, at, platform, sent } = await begin({}, { provider: 'kivo-planner' })
  // Held back before the form opens, so that the press on save comes while the project's versions
  // are still on their way.
  const answer = platform.hold('/timetables/editor/versions')
  await user.click(await screen.findByRole('button', { name: 'Schule jetzt einrichten' }))
  await at('onboarding-edit-school')
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  answer()
  await expect.poll(() => sent('PUT', `/schools/${school}`)).toHaveLength(1)
  expect(sent('POST', '/timetables/editor/push/timetable_meta')).toMatchObject([{ school_id: 3 }])
})

it('tells once of each press whether all of it is saved', async () => {
  const { screen, user, at, platform, sent } = await begin({ PENDING: true }, { provider: 'kivo-planner' })
  await at('onboarding-edit-school')
  await screen.findByRole('button', { name: /^Beginn: 01.08/ })
  const told = vi.spyOn(notices, 'notice')
  const save = screen.getByRole('button', { name: 'Speichern' })
  // entries() pairs 0 with success and 1 with error. The school is sent in both rounds, so the
  // count goes to 1 and then 2.
  for (const [presses, type] of ['success', 'error'].entries()) {
    await user.click(save)
    await expect.poll(() => sent('PUT', `/schools/${school}`)).toHaveLength(presses + 1)
    await expect.poll(() => save.ariaDisabled).toBeNull()
    // Compares the whole list, so a second notice for the same press would fail too. It is emptied
    // for the next round.
    expect(told.mock.calls.map(([notice]) => notice.type)).toEqual([type])
    told.mockClear()
    // Takes effect in the second round only: the school is saved again, but its year is refused,
    // and the one notice has to be an error.
    platform.rules.push({ path: '/timetables/editor/push/timetable_meta', status: 500 })
  }
})

it('goes on where somebody left, with the steps before behind him', async () => {
  const { screen, user, at, next } = await begin(behind)
  await at('onboarding-web-interface-auto')
  const back = async () => user.click(await screen.findByRole('button', { name: 'Zurück' }))
  // This works only because arrive() pushed the school's data before the timetable. Otherwise the
  // history would lead straight to the start.
  await back()
  await at('onboarding-edit-school')
  expect((await next()).ariaDisabled).toBeNull()
  await back()
  await at('onboarding-start')
})

it('offers the files of the first accounts, and forgets those that were taken back', async () => {
  const done = { ...behind, TIMETABLE_UPDATED: true }
  const { screen, user, at, next, platform } = await begin(done)
  await at('onboarding-import-users')
  await user.click(await screen.findByRole('link', { name: 'Ohne Namen' }))
  const make = async () => {
    await user.type((await screen.findAllByRole('spinbutton'))[0]!, '2')
    await user.click(screen.getByRole('button', { name: 'Accounts erstellen' }))
    await at('onboarding-user-upload-success')
  }
  await make()
  // it is done, but nobody hears of it
  platform.rules.push({ path: '/management/schools/*', method: 'PUT', status: 0, arrives: true, times: 1 })
  // Reading the steps afterwards meets an error as well. Where that reading fails, bulkReverted
  // sets USER_UPDATED to false and empties the bulk_uuid itself, so that the old files are not
  // offered again.
  platform.rules.push({ path: state, status: 503, times: 1 })
  await user.click(await screen.findByRole('button', { name: 'zurücksetzen' }))
  await at('onboarding-import-users')
  expect(notices.complaints.filter((id) => !notices.isWithdrawn(id))).toEqual([])
  expect(screen.queryByText('Zettel herunterladen')).toBeNull()
  await user.click(await screen.findByRole('link', { name: 'Ohne Namen' }))
  await make()
  // On this screen standing() decides by the step after the accounts. That one is not done, so the
  // way stays shut until the list is downloaded.
  expect((await next()).ariaDisabled).toBe('true')
  await user.click(await screen.findByRole('link', { name: /Liste herunterladen/ }))
  await expect.poll(async () => (await next()).ariaDisabled).toBeNull()
})

it('lets the way go on as soon as the platform has heard of a call', async () => {
  const done = { ...behind, TIMETABLE_UPDATED: true, USER_UPDATED: true, BASE_UPDATED: true }
  const { screen, user, at, next, platform, sent } = await begin(done)
  await at('onboarding-book-call')
  await screen.findByText(/^Buchen Sie ein Gespräch mit/)
  await expect.poll(() => document.querySelector('.meetings-iframe-container + script')).toBeTruthy()
  expect((await next()).ariaDisabled).toBe('true')
  // Changed on the platform only. The page learns of it when the window gets the focus and the
  // steps are read again.
  onboardingOf(platform, 3).done.BOOKING_COMPLETED = true
  window.dispatchEvent(new Event('focus'))
  await expect.poll(async () => (await next()).ariaDisabled).toBeNull()
  platform.rules.push({ path: `${state}/confirm`, status: 503, times: 1 })
  await user.click(await next())
  await at('onboarding-success')
  await user.click(await screen.findByRole('button', { name: 'Fertig' }))
  await at('feed')
  // One of the two got the 503, the other went through. Both carry the same body.
  expect(sent('POST', `${state}/confirm`)).toEqual([{ force_skip: false }, { force_skip: false }])
})

it('says so when nobody knows how far a school is, and tries again', async () => {
  const { screen, user, at, platform, router } = await begin(behind, { screen: 'start' })
  await at('onboarding-web-interface-auto')
  // Leaving takes the wizard down, so that coming back sets it up anew and reads the steps again,
  // this time with an error.
  await router.push('/nowhere')
  platform.rules.push({ path: state, status: 500, times: 1 })
  await router.push(`/onboarding/${school}/start`)
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  await at('onboarding-web-interface-auto')
})

it('sends schools away that have done all this', async () => {
  // The school keeps its usual state here, so useOnboarding replaces the route at once and never
  // asks for the steps.
  const { router } = await open(RouterView, { as: 'ada', at: `/onboarding/${school}/book-call` })
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
})

it('tells everybody else to wait until the school is set up, and lets them in then', async () => {
  const { screen, platform, router } = await open(RouterView, { as: 'ben' })
  const goethe = platform.schools.find(({ id }) => id === 3)!
  goethe.state = 'ONBOARDING'
  schools.update(3, { state: 'ONBOARDING' })
  await router.push(`/onboarding/${school}/basedata/teacher`)
  await screen.findByText(/wird gerade eingerichtet/)
  // The address of a later step does not help: the route was changed to the start.
  expect(router.currentRoute.value.name).toBe('onboarding-start')
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent?.trim())).toEqual(['Abmelden'])
  // not every platform has a word for a school that is ready
  Object.assign(goethe, { state: null })
  // comes back to the application
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.poll(() => router.currentRoute.value.name).toBe('feed')
})

it.each([
  ['automatic-upload', 'Stundenplan synchronisieren'],
  ['upload', 'Stundenplan hochladen'],
])('names the way by which a timetable comes: %s', async (way, title) => {
  const { screen, at, router } = await begin(behind)
  // Waits for the wizard's own push to the present step, which could otherwise overtake the one
  // below.
  await at('onboarding-web-interface-auto')
  await router.push(`/onboarding/${school}/web-interface/${way}`)
  await screen.findByRole('heading', { level: 1, name: title })
})
