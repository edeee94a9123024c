/*
 * Checks that an event created while the calendar list waits for its answers is still shown once
 * those answers arrive without it.
 */
import { expect, it } from 'vitest'
import { h, ref } from 'vue'
import { d } from '@/core/utils/dates'
import { $create, events } from '@/models/calendar/events'
import { open } from '@tests/open'
import CalendarList from './CalendarList.vue'

const path = '/channels/calendars/events/dateRange'

it('shows what somebody enters while the list still loads', async () => {
  const isOpen = ref(false)
  const { platform, screen } = await open(() => isOpen.value && h(CalendarList), { as: 'anna', at: '/calendar/7/list' })
  const before = { status: 200, body: { status: 'SUCCESS', data: [], meta: {} } }
  // Both answers are held before isOpen mounts the list, because mounting sends the two requests.
  const release = [platform.hold(path, before), platform.hold(path, before)]
  isOpen.value = true
  await expect.poll(() => platform.received.filter((request) => request.path.startsWith(path))).toHaveLength(2)
  const now = d.timestamp(new Date())
  await $create({ ...events.make({ name: 'Zahnarzt', begins_at: now, ends_at: now }), channels: [], users: [] })
  // The empty answers are let go only after the event exists, so a list that simply took them over
  // would lose it.
  release.forEach((answer) => answer())
  await screen.findByRole('button', { name: /Zahnarzt/ })
})
