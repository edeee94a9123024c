/*
 * Checks which classes the form offers a teacher and which ids it sends on saving. The first test
 * runs for both lists, the classes somebody leads and those he helps to lead. The other two make
 * sure that saving drops no class that is already held, whether the loaded list lacks it or it was
 * added after the form had opened.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { grades } from '@/models/timetable/grades'
import { open } from '@tests/open'
import TeachingGradesForm from './TeachingGradesForm.vue'

// Class 7b has id 10 and 5a has id 1. Anna leads 7b, so her own list offers it and saving sends 10
// and 1; the co list must not offer it and sends 1 alone.
it.each([
  { isTeachingGrade: true, path: '/users/7/teaching', before: ['7b'], offers: true, body: { grades: [10, 1] } },
  { isTeachingGrade: false, path: '/users/7/teaching/co', before: [], offers: false, body: { co_grades: [1] } },
])('offers classes that the teacher has no other part in: $path', async ({ isTeachingGrade, path, offers, body }) => {
  const update = vi.fn()
  const form = () => h(TeachingGradesForm, { userId: 7, isTeachingGrade, onUpdate: update })
  const { screen, user, sent } = await open(form, { as: 'anna' })
  // the class of a child at another school, whose parents somebody has looked at
  grades.insertOrUpdate({ id: 900, school_id: 4, shortcut: '5x' })
  await user.click(await screen.findByRole('combobox'))
  // Finding 5a shows that the options have arrived. Without this wait, the checks for absent
  // options would also pass on an empty list.
  await screen.findByRole('option', { name: '5a' })
  expect(Boolean(screen.queryByRole('option', { name: '7b' }))).toBe(offers)
  expect(screen.queryByRole('option', { name: '5x' })).toBeNull()
  await user.click(screen.getByRole('option', { name: '5a' }))
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await vi.waitFor(() => expect(update).toHaveBeenCalledTimes(1))
  expect(sent('PUT', path)).toEqual([body])
})

it('keeps a class that the list of somebody from another school lacks', async () => {
  const { screen, user, sent } = await open(() => h(TeachingGradesForm, { userId: 7, isTeachingGrade: true }), {
    as: 'olga',
  })
  // Saves without choosing anything: the class 10 must be sent although this user's list does not
  // contain it.
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  await expect.poll(() => sent('PUT', '/users/7/teaching')).toEqual([{ grades: [10] }])
})

it('leaves a teacher the class that somebody else has given him meanwhile', async () => {
  const { screen, user, sent } = await open(() => h(TeachingGradesForm, { userId: 7, isTeachingGrade: true }), {
    as: 'ada',
  })
  await user.click(await screen.findByRole('combobox'))
  await user.click(await screen.findByRole('option', { name: '5a' }))
  // Plays the other person by calling the API past the form, which was opened before class 3 was
  // added. Saving must merge both changes: 10 and 3 from the platform, then 1 for the chosen 5a.
  await UsersApi.putTeaching(7, { grades: [10, 3] })
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  // The direct call above is recorded too, so only the last request belongs to the form.
  await expect.poll(() => sent('PUT', '/users/7/teaching').at(-1)).toEqual({ grades: [10, 3, 1] })
})
