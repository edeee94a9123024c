/*
 * Runs the calendar grid against a simulated platform and checks that it follows events that are
 * moved, deleted or impossible to fetch. Every test begins with openWeek, which signs in as anna
 * at the week of 8 March 2027 and hands out helpers that work on the platform's first event. The
 * tests change the platform's data and then give the page a reason to look: a return to the page,
 * a notification, a step to another week or a press on reload. Results are polled, since the page
 * draws them some time later.
 */
import { expect, it } from 'vitest'
import { h } from 'vue'
import { open } from '@tests/open'
import { TIME_GRID } from '@/core/settings/constants'
import { broadcast } from '@/store/incoming/broadcast'
import { remind } from '../../../../sandbox/notifications'
import CalendarGrid from './CalendarGrid.vue'

const path = '/channels/calendars/events/dateRange'
const page = () => [h('div', { id: 'calendar-paging' }), h(CalendarGrid)]
const at = '/calendar/7/grid?viewType=week&daysToShow=5&startDate=2027-03-08'

async function openWeek() {
  const opened = await open(page, { as: 'anna', at })
  const { platform, screen } = opened
  const [event] = platform.events
  // Changes the platform's own object in place and tells the page nothing. It has to stay the same
  // object, because the first test later removes it from the platform by identity.
  const move = (day: string) =>
    Object.assign(event!, { begins_at: `2027-${day} 10:00:00`, ends_at: `2027-${day} 11:00:00` })
  const comeBack = () => document.dispatchEvent(new Event('visibilitychange'))
  return {
    ...opened,
    event: event!,
    move,
    comeBack,
    shown: () => screen.queryAllByRole('button', { name: event!.name }),
  }
}

it('shows an event that a colleague moves or deletes as it is, when its reader comes back to the page', async () => {
  const { platform, event, move, comeBack, shown, screen } = await openWeek()
  move('03-09')
  comeBack()
  await expect.poll(shown).toHaveLength(1)
  move('03-11')
  comeBack()
  const isMoved = () => shown().length === 1 && shown()[0]!.closest('.day')?.previousElementSibling?.textContent === ''
  await expect.poll(isMoved).toBe(true)
  platform.events = platform.events.filter((other) => other !== event)
  comeBack()
  await expect.poll(shown).toHaveLength(0)
  // A deleted event has to vanish quietly, without being reported as a failure.
  expect(screen.queryByRole('alert')).toBeNull()
})

it('shows no event where it was once its guests are told that it has moved', async () => {
  const { platform, event, move, comeBack, shown } = await openWeek()
  broadcast.connectGlobal(7)
  move('03-09')
  comeBack()
  await expect.poll(shown).toHaveLength(1)
  move('04-07')
  // There is no return to the page here, so the notification that names the event has to bring the
  // change. 7 April lies outside the shown week, which leaves no button.
  remind(platform, platform.person(7)!, 'Termin geändert', { target_type: 'event', target_id: event.id })
  await expect.poll(shown).toHaveLength(0)
})

it('opens a day of the month where its first event stands', async () => {
  const { move, comeBack, shown, screen, user, router } = await openWeek()
  move('03-09')
  comeBack()
  await expect.poll(shown).toHaveLength(1)
  await router.push({ query: { viewType: 'month', startDate: '2027-03-01' } })
  await user.click(await screen.findByRole('button', { name: /^Dienstag, 09. März: / }))
  const hours = () => document.querySelector('.active-slide .time-grid-hours')?.scrollTop
  // The event begins at 10:00, so its top is 600 minutes times the height scale, and the view
  // stops 100 pixels above it. With a scale of 1 that would be 500.
  await expect.poll(hours).toBe(10 * 60 * TIME_GRID.CALENDAR.DEFAULT_COLUMN_HEIGHT_SCALE - 100)
})

it('never shows a week as free that could not be fetched, and fetches it as soon as somebody asks', async () => {
  const { platform, move, shown, screen, user } = await openWeek()
  // The first week must have loaded before the failing rule is set, or it would fail as well.
  await expect.poll(() => screen.queryAllByRole('button', { name: /Mittwoch, 10. März/ })).toHaveLength(1)
  move('04-07')
  platform.rules.push({ path, status: 500 })
  // Four weeks on from 8 March is the week of 5 April, which holds the event moved to 7 April.
  for (let week = 0; week < 4; week++) await user.click(await screen.findByRole('button', { name: 'Weiterblättern' }))
  await screen.findByRole('heading', { name: 'Das konnten wir nicht laden' })
  platform.rules = []
  await user.click(screen.getByRole('button', { name: 'Neu laden' }))
  await expect.poll(shown).toHaveLength(1)
})
