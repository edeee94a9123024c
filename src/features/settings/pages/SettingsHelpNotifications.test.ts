/*
 * Opens the page that looks for reasons why push messages stay away, and the dialog that questions
 * the user when it finds no remedy. The first test changes the platform's record before entering
 * and reads the state of each check. The second lets the checks fail and follows their results and
 * the answers into the report for the support.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }
const at = '/settings/8/notifications/help-push'

/**
 * Maps the data-cy name of each check to its data-state, so that a single comparison covers all of
 * them.
 */
const states = () =>
  Object.fromEntries(
    [...document.querySelectorAll<HTMLElement>('[data-state]')].map(({ dataset }) => [dataset['cy'], dataset['state']]),
  ) as Record<string, string>

it.each([
  ['nothing', {}, {}, 'success', 'success'],
  ['a switch', { 'users.notifications.calendar.push': '0' }, {}, 'failed', 'success'],
  ['a pause of now', {}, 'now', 'success', 'failed'],
  ['a pause of another time', { 'users.notifications.muted.days': '["Monday"]' }, {}, 'success', 'warning'],
])('finds %s that keeps messages away', async (_, properties, pauses, settings, quiet) => {
  const days = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday']
  // Equal times of 00:00 stand for the whole day. With every weekday set, the pause holds at
  // whatever time the test runs.
  const always = Object.fromEntries(days.map((day) => [day, { start_time: '00:00', end_time: '00:00' }]))
  const { router, platform } = await open(page, { as: 'ben' })
  // The record is changed before the page is entered, so its checks meet the prepared values.
  Object.assign(platform.person(8)!, { properties, pauses: pauses === 'now' ? always : pauses })
  await router.push(at)
  await expect.poll(states).toEqual({
    'browser-settings-check': 'failed',
    'notification-settings-check': settings,
    'do-not-disturb-check': quiet,
    'muted-channel-check': 'success',
  })
})

it('hands what it found and what the user says to the support', async () => {
  const { screen, user, router, platform } = await open(page, { as: 'ben' })
  platform.rules.push({ method: 'GET', path: '/users/8', status: 500, times: 1 })
  await router.push(at)
  // One failed request for the user leaves three checks without a result; they are the first three
  // FAILED lines of the report below.
  expect(await screen.findAllByText('Das konnten wir nicht prüfen. Bitte laden Sie die Seite neu.')).toHaveLength(3)
  await user.click(await screen.findByRole('button', { name: 'Es klappt immer noch nicht' }))
  const dialog = within(await screen.findByRole('dialog'))
  const press = (name: string) => user.click(dialog.getByRole('button', { name }))
  await press('Manchmal')
  // The first answer is taken back and replaced. The report must still hold a single line for that
  // question.
  await press('Zurück')
  await press('Es kommt nie eine an')
  for (const name of ['Benachrichtigungen fehlen', 'Ja', 'Überall', 'Ja', 'Ja', 'Ja, eine Zeit lang', 'Für alles'])
    await press(name)
  await press('Mal so, mal so')
  await press('Alles')
  await expect.poll(() => router.currentRoute.value.name).toBe('help-send-report')
  const { category, report } = router.currentRoute.value.query
  expect(category).toBe('Push Notifications')
  // The results of the six checks come first, then the answers in the order of the questions. Just
  // the first two answers are compared.
  expect(String(report).split('\n').slice(0, 8)).toEqual([
    'notificationSettingsState = FAILED',
    'mutedChannelsState = FAILED',
    'doNotDisturbState = FAILED',
    'nativeConsentState = WARNING',
    'hasFirebaseState = FAILED',
    'isNotOnBrowserState = FAILED',
    '1_frequency = 1',
    '2_general_problem = 0',
  ])
})
