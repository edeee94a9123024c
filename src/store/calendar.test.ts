/*
 * Follows isOutdated of the calendar store through failed and successful changes and loads, with
 * the platform's answers to the POST set by rules.
 */
import { expect, it } from 'vitest'
import { $create } from '@/models/calendar/events'
import { open } from '@tests/open'
import { useCalendarStore } from './calendar'

it('loads the calendar again after every change, also one that came while it loaded, and after a failure', async () => {
  const { platform } = await open(() => null, { as: 'anna' })
  const events = '/channels/calendars/events'
  const calendar = useCalendarStore()
  platform.rules.push({ path: events, method: 'POST', status: 500, times: 1 })
  const event = { name: 'Wandertag', channels: [], users: [] }
  await expect($create(event)).rejects.toThrow()
  // A refused creation does not count as a change.
  expect(calendar.isOutdated).toBe(false)

  platform.rules.push({ path: events, method: 'POST', status: 200, body: { data: { id: 1 }, meta: {} } })
  await $create(event)
  await expect(calendar.load(() => Promise.reject(new Error('offline')))).rejects.toThrow('offline')
  // load notes the change count before its request, so the event created within it stays unshown
  // and the calendar remains outdated.
  await calendar.load(() => $create(event))
  expect(calendar.isOutdated).toBe(true)
  await calendar.load(() => Promise.resolve())
  expect(calendar.isOutdated).toBe(false)
})
