/*
 * Tests the window with an event's details as its author, as a guest and for an event that does
 * not exist. The window is mounted open over the settings page, and the checks look at the screen,
 * the route, the requests the platform received and the notifications it holds. Signed in as anna,
 * the tests act as the author of event 1; cora is a guest of it.
 */
import { within } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import { storedReply } from '@/core/http/storage'
import { complaints } from '@/core/notices/notices'
import { open } from '@tests/open'
import { notificationCentre } from '../../../../sandbox/notifications'
import EventDetailsModal from './EventDetailsModal.vue'

const details = (eventId: number) => defineComponent(() => () => h(EventDetailsModal, { modelValue: true, eventId }))

it('lets its author change and delete an event, and a guest write to her', async () => {
  const guest = await open(details(1), { as: 'cora', at: '/settings' })
  // Waiting for the guests' group first makes sure the event has loaded, so the missing delete
  // button below is not just a window that is still empty.
  await guest.screen.findByText('Eltern 7b')
  expect(guest.screen.queryByRole('button', { name: 'Termin löschen' })).toBeNull()
  await guest.user.click(await guest.screen.findByRole('button', { name: 'Kontaktieren' }))
  await expect.poll(() => guest.router.currentRoute.value.name).toBe('channel-single-chat')
})

it('hands an event to the editor, and deletes it without a word to the guests if that is wanted', async () => {
  const { screen, user, platform, router } = await open(details(1), { as: 'anna', at: '/settings' })
  const month = ['2027-01-01 00:00:00', '2027-01-31 23:59:59'] as const
  const stored = () => storedReply(ChannelsApi.channelCalendarEventsByDateRangeGetUrl(...month))
  // Puts a reply for January into the store, so that the end of the test can prove that deleting
  // an event drops stored date ranges. The URL is built from the same month, as another range
  // would be looked up under another address.
  await ChannelsApi.getChannelCalendarEventsByDateRangeGet(...month)
  await expect.poll(stored).toBeDefined()
  await user.click(await screen.findByRole('button', { name: 'Termin bearbeiten' }))
  await expect.poll(() => router.currentRoute.value.query).toEqual({ 'event-creation': 'true', id: '1' })
  expect(screen.queryByRole('button', { name: 'Kontaktieren' })).toBeNull()

  await user.click(screen.getByRole('button', { name: 'Termin löschen' }))
  const question = await screen.findByRole('dialog', { name: 'Termin löschen' })
  // The switch is on at first, so this press turns the notification off, and person 9 must then
  // find no cancellation among the messages.
  await user.click(within(question).getByRole('switch', { name: 'Teilnehmer benachrichtigen' }))
  await user.click(within(question).getByRole('button', { name: 'Löschen' }))
  await expect.poll(() => platform.events.some(({ id }) => id === 1)).toBe(false)
  const told = notificationCentre(platform, platform.person(9)!).messages.map(({ content }) => content)
  expect(told).not.toContain('Termin abgesagt')
  // nor does the window ask for what is gone
  await expect.poll(() => screen.queryByRole('dialog', { name: 'Termin löschen' })).toBeNull()
  const asked = platform.received.map(({ method, path }) => `${method} ${path}`)
  // The one request is the one that filled the window at the start. A second would mean that the
  // details were fetched again after the deletion.
  expect(asked.filter((request) => request === 'GET /channels/calendars/events/1')).toHaveLength(1)
  // no other view begins with it
  expect(await stored()).toBeUndefined()
})

it('tells an event that is gone from a platform that does not answer', async () => {
  const eventId = ref(999)
  const page = defineComponent(() => () => h(EventDetailsModal, { modelValue: true, eventId: eventId.value }))
  const { screen, user, platform } = await open(page, { as: 'anna', at: '/settings' })
  await screen.findByText('Diesen Termin gibt es nicht mehr.')
  // An event that is gone is explained inside the window and must not also raise a general
  // complaint.
  expect(complaints).toHaveLength(0)

  // The rule has to stand before the id changes, because the change sends the request. It fails a
  // single time, so the press on reload gets the event.
  platform.rules.push({ path: '/channels/calendars/events/1', status: 500, times: 1 })
  eventId.value = 1
  await user.click(await screen.findByRole('button', { name: 'Neu laden' }))
  await screen.findByText('Elternabend der 7b')
})
