/*
 * Checks the change of year that needs no list: carried out for the school in the address, or
 * refused with a reason. Each test first moves the date, because the page offers the change only
 * towards the end of a school year.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { clock } from '../../../../../sandbox/clock'
import { schoolYearKey, schoolYearStart } from '../../../../../sandbox/records/school'
import { sourceOf } from '../../../../../sandbox/records/timetable-source'
import { open } from '@tests/open'
import { school } from '@tests/newYear'
import SchoolYearChangeInstant from './SchoolYearChangeInstant.vue'

afterEach(() => void vi.useRealTimers())

const at = `/management/${school}/instant-school-year-change`
const year = schoolYearStart(1)
const next = schoolYearKey(1).replace('-', '/')
/** To a day in the second half of the present school year. */
const move = (day: string) => {
  const now = new Date(`${year}-${day} 10:00`)
  // Only Date is faked, so the timers that polling and user events need keep running. The
  // platform's clock is moved to the same moment, or page and platform would disagree about the
  // day.
  vi.useFakeTimers({ now, toFake: ['Date'] })
  clock.move(now)
}

it('takes the administered school into its next year, not that of whoever asks', async () => {
  move('07-05')
  const { screen, user, platform, sent } = await open(SchoolYearChangeInstant, { as: 'olga', at })
  await user.click(await screen.findByRole('button', { name: 'Wechsel durchführen' }))
  // the user's own record may fail, which is no reason to change the year again
  platform.rules.push({ path: '/users/self*', status: 500 })
  await user.click(await screen.findByRole('button', { name: 'Wechsel jetzt durchführen' }))
  await user.click(await screen.findByRole('button', { name: 'Fertig' }))
  await screen.findByText(new RegExp(`Aktuelles Schuljahr: ${next}`))
  // Exactly one request may go out, in spite of the failing record of the user.
  expect(sent('POST', '/timetables/3/switch-schoolyear')).toEqual([{ schoolyear_id: 3 }])
})

// The next year is missing in all three cases, yet in March the date is the reason given. The last
// value tells whether one link for help is expected.
it.each([
  ['03-10', 'kivo-planner', /erst kurz vor dem Ende/, true],
  ['07-05', 'kivo-planner', /kein neues Schuljahr verfügbar/, false],
  ['07-05', 'web-virmo', /kein neues Schuljahr verfügbar/, true],
])('says on %s, with a timetable from %s, why the year cannot change', async (day, provider, reason, hasHelp) => {
  move(day)
  // Keeps the page unmounted until the platform's data has been altered, since open has to run
  // first to hand over the platform.
  const isReady = ref(false)
  const { screen, platform } = await open(() => (isReady.value ? h(SchoolYearChangeInstant) : undefined), {
    as: 'ada',
    at,
  })
  // nobody has uploaded the next year
  platform.schools.find(({ id }) => id === 3)!.deleted_years = [3]
  sourceOf(platform, 3).provider = provider
  isReady.value = true
  await screen.findByText(reason)
  expect(screen.queryAllByRole('link')).toHaveLength(hasHelp ? 1 : 0)
  expect(screen.queryByRole('button')).toBeNull()
})
