/*
 * Checks the date helpers by tables, and the three pickers by what a user does with them. The
 * clock stands at 09:30:20 on 10 March 2027, and the expected values of the helpers and proposals
 * are reckoned from there. `openBound` puts a picker on a page and ties it to a ref, which the
 * tests read to see what was chosen and write to change the value from outside.
 */
import { fireEvent } from '@testing-library/dom'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, ref, type Component } from 'vue'
import { open } from '@tests/open'
import { completeRange } from './dateRange'
import KivoDatePicker from './KivoDatePicker.vue'
import KivoDateRangePicker from './KivoDateRangePicker.vue'
import KivoDateTimeSelect from './KivoDateTimeSelect.vue'
import { withinBounds } from './moments'

// Just `Date` is faked. Timeouts stay real, so `waitFor` and the `find` queries can still wait.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2027-03-10T09:30:20'), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const min = '2027-03-01 08:00:00'
const max = '2027-07-31 00:00:00'

// Without a usable value the proposal is one day from now. A value outside the bounds falls back
// to the minimum, and to the maximum where no minimum is given.
it.each([
  ['', undefined, undefined, '2027-03-11 09:30:20'],
  ['no date', undefined, undefined, '2027-03-11 09:30:20'],
  ['2027-03-20 23:59:10', min, max, '2027-03-20 23:59:59'],
  ['2027-02-01 10:00:00', min, max, min],
  // the last day can be chosen at any time of day
  ['2027-07-31 14:30:00', min, max, max],
  ['2027-08-01 14:30:00', min, max, min],
  ['2027-08-01 14:30:00', undefined, max, max],
])('makes of "%s" between %s and %s what is allowed', (value, minDate, maxDate, allowed) => {
  expect(withinBounds(value, minDate, maxDate)).toBe(allowed)
})

// With nothing given, the end lies one minute after now. With a minimum, a missing or too early
// end moves to the last second of the minimum's day.
it.each([
  [{}, undefined, ['2027-03-10 09:30:20', '2027-03-10 09:31:20']],
  [{ begins_at: min }, min, [min, '2027-03-01 23:59:59']],
  [{ begins_at: min, ends_at: '2027-02-01 10:00:00' }, min, [min, '2027-03-01 23:59:59']],
  [{ begins_at: min, ends_at: max }, min, [min, max]],
])('completes the range %o', (given, minDate, [begins_at, ends_at]) => {
  expect(completeRange(given, minDate)).toEqual({ begins_at, ends_at })
})

/**
 * Does by hand what `v-model` does: each update goes into the ref, and the new value comes back as
 * a prop. Without that a picker would keep seeing its first value.
 */
async function openBound<Value>(component: Component, first: Value, props: object = {}) {
  const value = ref(first)
  const page = await open(
    defineComponent(
      () => () =>
        h(component, {
          modelValue: value.value,
          'onUpdate:modelValue': (now: Value) => void (value.value = now as never),
          ...props,
        }),
    ),
  )
  return { ...page, value }
}

it('proposes tomorrow at noon, and changes the hour alone', async () => {
  const { screen, user, value } = await openBound(KivoDateTimeSelect, '')
  // The 20 seconds come from the faked clock, and they must still be there after the hour has
  // changed.
  expect(value.value).toBe('2027-03-11 12:00:20')
  await user.click(screen.getAllByRole('combobox', { name: 'Uhrzeit' })[0]!)
  await user.click(await screen.findByRole('option', { name: '17' }))
  await vi.waitFor(() => expect(value.value).toBe('2027-03-11 17:00:20'))
})

it('picks a day and keeps the time', async () => {
  const closed = vi.fn()
  const { screen, user, value } = await openBound(KivoDatePicker, '2027-03-12 10:15:30', {
    toggle: true,
    onUpdatetoggle: closed,
  })
  await user.click(await screen.findByRole('button', { name: /24\. März/ }))
  // The day is in the model before the button is pressed. The button then asks to close by sending
  // `false`.
  expect(value.value).toBe('2027-03-24 10:15:30')
  await user.click(screen.getByRole('button', { name: 'Übernehmen' }))
  expect(closed).toHaveBeenCalledWith(false)
})

it.each(['2027-03-10', '2027-03-11'])(
  'marks today, which is %s, however long ago the page was loaded',
  async (today) => {
    // Both cases run on the same loaded modules, so a day remembered from loading could not be
    // right for both.
    vi.setSystemTime(new Date(`${today}T09:00:00`))
    const { screen } = await openBound(KivoDatePicker, '2027-03-20 10:00:00', { toggle: true })
    await screen.findByRole('button', { name: /24\. März/ }, { timeout: 5000 })
    expect(document.querySelector('[data-today]')?.getAttribute('data-value')).toBe(today)
  },
)

it.each([
  ['with the focus', true, '2027-03-12 08:15:00'],
  // the window has taken it while the phone asked for the time
  ['without the focus, and another day', false, '2027-03-24 08:15:00'],
])('keeps a time that was entered before the window went, %s', async (_, hasFocus, begin) => {
  const { screen, user, value } = await openBound(KivoDateRangePicker, {
    begins_at: '2027-03-12 10:00:00',
    ends_at: '2027-03-13 10:00:00',
  })
  await user.click(screen.getAllByRole('button')[0]!)
  const time = await screen.findByLabelText('Uhrzeit')
  if (hasFocus) await user.click(time)
  // The event sets the text without moving the focus, which lets the second case enter a time in a
  // field that does not have it.
  fireEvent.input(time, { target: { value: '08:15' } })
  // The day is chosen after the time, and must not throw the time away: 24 March and 08:15 both
  // have to arrive.
  if (!hasFocus) await user.click(await screen.findByRole('button', { name: /24\. März/ }))
  await user.keyboard('{Escape}')
  await vi.waitFor(() => expect(value.value.begins_at).toBe(begin))
})

it('says that an end lies before its beginning, and gives everything else back', async () => {
  const { screen, value } = await openBound(KivoDateRangePicker, {
    begins_at: '2027-03-12 10:00:00',
    ends_at: '2027-03-11 10:00:00',
    title: 'Ausflug',
  })
  expect((await screen.findByRole('alert')).textContent).toContain('Ende')
  // The wrong order is reported but not corrected, and `title`, which is no part of a range,
  // survives.
  expect(value.value).toEqual({ begins_at: '2027-03-12 10:00:00', ends_at: '2027-03-11 10:00:00', title: 'Ausflug' })

  value.value = { ...value.value, ends_at: '2027-03-13 10:00:00' }
  await vi.waitFor(() => expect(screen.queryByRole('alert')).toBeNull())

  // The beginning now passes the end of 13 March, so the message names the beginning, the side
  // that changed.
  value.value = { ...value.value, begins_at: '2027-03-14 10:00:00' }
  expect((await screen.findByRole('alert')).textContent).toContain('Beginn')
})
