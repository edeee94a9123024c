/*
 * Sets, changes and removes the quiet times of single weekdays through the dialog that opens from
 * a day's row. The tests work on the platform's own pauses, so they can prepare a day and later
 * see whether a request has reached it. They also cover a refused removal, the profile of somebody
 * else and a list that fails to reload after saving.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { open } from '@tests/open'

const page = { template: '<RouterView />' }

it('keeps a span of each day, and forgets it again', async () => {
  const { screen, user, platform, sent } = await open(page, { as: 'ben', at: '/settings/8/notifications/mute' })
  // This is the platform's live object, not a copy: what is written here is what it answers, and a
  // DELETE shows up in it.
  const { pauses } = platform.person(8)!
  pauses['Monday'] = { start_time: '22:00', end_time: '06:00' }
  pauses['Sunday'] = { start_time: '00:00', end_time: '00:00' }
  const path = '/users/8/settings/pause-notifications'

  await user.click(await screen.findByRole('button', { name: /Montag/ }))
  const dialog = within(await screen.findByRole('dialog'))
  // An end before the start runs into the next day: 22:00 to 06:00 lasts eight hours.
  dialog.getByText(/von 22:00 bis 06:00 des nächsten Tages/)
  platform.rules.push({ method: 'DELETE', path, status: 500, times: 1 })
  const remove = dialog.getByRole('button', { name: 'Benachrichtigungen wieder einschalten' })
  await user.click(remove)
  // The button is usable again after the refusal, and the dialog is still open for a second try.
  await expect.poll(() => remove.ariaDisabled).toBeNull()
  expect(pauses).toHaveProperty('Monday')
  await user.click(remove)
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  expect(pauses).not.toHaveProperty('Monday')
  await expect.poll(() => screen.queryByText('22:00 bis 06:00 Uhr')).toBeNull()

  await user.click(screen.getByRole('button', { name: /Sonntag/ }))
  const sunday = within(await screen.findByRole('dialog'))
  const wholeDay = sunday.getByRole<HTMLInputElement>('switch', { name: 'Ganztägig' })
  // The platform has no flag for a whole day; 00:00 to 00:00 is read as one.
  expect(wholeDay.checked).toBe(true)
  await user.click(wholeDay)
  // Switching the whole day off leaves both times at 00:00. As the end is not after the start, the
  // text names the following day.
  sunday.getByText(/von 00:00 bis 00:00 des nächsten Tages/)
  await user.click(wholeDay)
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  // Only the edited day is sent. Monday, removed above, does not come back with it.
  await expect.poll(() => sent('PUT', path)).toEqual([{ days: { Sunday: { start_time: '00:00', end_time: '00:00' } } }])
})

it('changes the quiet hours that it shows, also when they are those of somebody else', async () => {
  const { screen, user, platform } = await open(page, { as: 'olga', at: '/settings/8/notifications/mute' })
  await user.click(await screen.findByRole('button', { name: /Montag/ }))
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  // Monday had no times, so the form was saved with the ones it proposes, 07:00 to 18:00.
  await screen.findByText('07:00 bis 18:00 Uhr')
  expect(platform.person(8)!.pauses).toHaveProperty('Monday')
})

it('shows no former times as the present ones when only the new ones could not be loaded', async () => {
  const { screen, user, platform } = await open(page, { as: 'ben', at: '/settings/8/notifications/mute' })
  await user.click(await screen.findByRole('button', { name: /Montag/ }))
  // The rule hits the GET alone: saving succeeds, and just the reading that follows fails.
  platform.rules.push({ method: 'GET', path: '/users/8/settings/pause-notifications', status: 503, times: 1 })
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  await screen.findByText('07:00 bis 18:00 Uhr')
})
