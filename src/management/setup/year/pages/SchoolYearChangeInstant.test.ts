import { afterEach, expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { clock } from '../../../../../sandbox/clock'
import { sourceOf } from '../../../../../sandbox/records/timetable-source'
import { open } from '@tests/open'
import { school } from '@tests/newYear'
import SchoolYearChangeInstant from './SchoolYearChangeInstant.vue'

afterEach(() => void vi.useRealTimers())

const at = `/management/${school}/instant-school-year-change`
const move = (to: string) => {
  vi.useFakeTimers({ now: new Date(to), toFake: ['Date'] })
  clock.move(new Date(to))
}

it('takes the administered school into its next year, not that of whoever asks', async () => {
  move('2027-07-05 10:00')
  const { screen, user, platform, sent } = await open(SchoolYearChangeInstant, { as: 'olga', at })
  await user.click(await screen.findByRole('button', { name: 'Wechsel durchführen' }))
  // the user's own record may fail, which is no reason to change the year again
  platform.rules.push({ path: '/users/self*', status: 500 })
  await user.click(await screen.findByRole('button', { name: 'Wechsel jetzt durchführen' }))
  await user.click(await screen.findByRole('button', { name: 'Fertig' }))
  await screen.findByText(/Aktuelles Schuljahr: 2027\/2028/)
  expect(sent('POST', '/timetables/3/switch-schoolyear')).toEqual([{ schoolyear_id: 3 }])
})

it.each([
  ['2027-03-10 10:00', 'kivo-planner', /erst kurz vor dem Ende/, true],
  ['2027-07-05 10:00', 'kivo-planner', /kein neues Schuljahr verfügbar/, false],
  ['2027-07-05 10:00', 'web-virmo', /kein neues Schuljahr verfügbar/, true],
])('says on %s, with a timetable from %s, why the year cannot change', async (time, provider, reason, hasHelp) => {
  move(time)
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
