/*
 * Shows Anna's notifications as rendered rows and follows them through a new arrival, the unread
 * filter and the menu of a row. New ones are created on the platform with `remind`, and requests
 * are counted from what the platform has received. The second test taps a notification whose event
 * does not exist.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { isConnected } from '../../../../tests/support/connection'
import { open } from '../../../../tests/support/open'
import { remind } from '../../../../sandbox/notifications'
import NotificationCentreList from './NotificationCentreList.vue'

it('shows notifications newest first, adds new ones, and drops read ones from the unread', async () => {
  const { screen, user, platform } = await open(NotificationCentreList, { as: 'anna' })
  const loads = () => platform.received.filter(({ path }) => path.includes('is_read=false'))
  const rows = () => screen.queryAllByRole('listitem').map((row) => row.textContent)
  await screen.findByText('Termin geändert')
  expect(rows().at(-1)).toContain('Termin geändert')

  // A reminder sent before the connection stands might not be pushed to this page.
  await expect.poll(isConnected).toBe(true)
  remind(platform, platform.person(7)!, 'Raum geändert')
  await screen.findByText('Raum geändert')
  expect(rows()[0]).toContain('Raum geändert')

  await user.click(screen.getByRole('switch', { name: 'Nur ungelesene anzeigen' }))
  // The new one and the two that were unread before.
  await expect.poll(() => rows().length).toBe(3)
  await user.click(within(screen.getAllByRole('listitem')[0]!).getByRole('button', { name: /Aktionen/ }))
  // Counted before the row is marked as read, so that exactly one further load of the unread list
  // can be shown to follow from it.
  const before = loads().length
  await user.click(await screen.findByRole('menuitem', { name: 'Als gelesen markieren' }))
  await expect.poll(() => rows().join()).not.toContain('Raum geändert')
  // the later pages begin elsewhere now
  await expect.poll(() => loads().length).toBe(before + 1)
})

it('says that an event is gone which a notification is about', async () => {
  const { screen, user, platform } = await open(NotificationCentreList, { as: 'anna' })
  remind(platform, platform.person(7)!, 'Termin gelöscht', { target_type: 'event', target_id: 999 })
  // The lookahead passes over buttons whose name begins with "Benachrichtigung"; the query fails
  // if more than one button matches.
  await user.click(await screen.findByRole('button', { name: /^(?!Benachrichtigung).*Termin gelöscht/ }))
  await screen.findByText('Diesen Termin gibt es nicht mehr.')
})
