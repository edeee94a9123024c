/*
 * Checks the line that describes a user, and that a row reports each press once, by mouse or by
 * key. The descriptions are tested through the function alone, the presses on the mounted row.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { mySchool } from '@/models/people/me'
import { schools } from '@/models/people/schools'
import { open } from '@tests/open'
import KivoUserListItem from './KivoUserListItem.vue'
import { userDescription } from './userDescription'

const ben = {
  id: 8,
  type: 'STUDENT',
  state: 'ACTIVE',
  sex: 'm',
  method: 'SYNC',
  meta: { displayname: 'Ben', subtitle: '7b' },
}

// The subtitle wins over a pending state, which shows only once meta is empty, but an expiry date
// wins over the subtitle. An enrolment is told by its dates: one that starts and ends with the
// school year covers it all, and a missing end counts as the end of the year.
it.each([
  [{}, {}, '7b'],
  [{}, { showMethod: true }, '7b · Automatisch hinzugefügt'],
  [{ state: 'PENDING' }, {}, '7b'],
  [{ state: 'PENDING', meta: {} }, {}, 'Noch nicht registriert'],
  [{ expire_at: '2024-07-31 12:00:00' }, {}, 'Wird am 31.07.24 deaktiviert'],
  [
    {},
    { enrolment: { state: 'SELECTED', joined_at: '2024-09-02', left_at: null } },
    '02.09.24 bis Ende des Schuljahres',
  ],
  [
    {},
    { enrolment: { state: 'SELECTED', joined_at: '2024-08-01 08:00:00', left_at: '2025-07-31' } },
    'Ganzes Schuljahr',
  ],
  [
    {},
    { enrolment: { state: 'DESELECTED', joined_at: '2024-08-01', left_at: '2024-12-01' } },
    'Beginn des Schuljahres bis 01.12.24',
  ],
])('describes a user by his state: %o %o', async (user, options, text) => {
  // Draws nothing. It signs Anna in, so that mySchool has a value below.
  await open(() => null, { as: 'anna' })
  // The enrolments are measured against these dates: 2024-08-01 reads as the beginning of the
  // year, 2024-09-02 as a date.
  const year = { id: 1, key: '24', begins_at: '2024-08-01', ends_at: '2025-07-31', classbook: null, meta: {} }
  schools.insertOrUpdate({
    id: mySchool.value!.id,
    timetable: { ...mySchool.value!.timetable, schoolyears: [year], active_schoolyear_id: 1 } as never,
  })
  expect(userDescription({ ...ben, ...user }, options)).toBe(text)
})

it('can be pressed by keys too where it has no control', async () => {
  const click = vi.fn()
  const { user } = await open(() => h(KivoUserListItem, { user: ben, onClick: click }))
  await user.tab()
  await user.keyboard('{Enter}')
  expect(click).toHaveBeenCalledOnce()
})

it('tells of one press once, though it presses the row and its control', async () => {
  const click = vi.fn()
  const { screen, user } = await open(() =>
    h(KivoUserListItem, { user: ben, onClick: click }, { action: () => h('input', { id: 'usr8', type: 'checkbox' }) }),
  )
  await user.click(screen.getByText('Ben'))
  expect(click).toHaveBeenCalledOnce()
  // Pressing the text has to toggle the box exactly once, as a second toggle would leave it
  // unchecked.
  expect(screen.getByRole<HTMLInputElement>('checkbox').checked).toBe(true)
  await user.click(screen.getByRole('checkbox'))
  // The count includes the first press, so the box itself adds one.
  expect(click).toHaveBeenCalledTimes(2)
})
