import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { me } from '@/models/people/me'
import { users } from '@/models/people/users'
import { grades } from '@/models/timetable/grades'
import { open } from '@tests/open'
import ChooseEntity from './ChooseEntity.vue'
import { descriptionOf, makeEntity, titleOf } from './entity'

it.each([
  ['users', { type: 'STUDENT', state: 'PENDING' }, 'Noch nicht registriert'],
  ['users', { type: 'STUDENT', expire_at: '2024-07-31' }, 'Wird am 31.07.24 deaktiviert'],
  ['users', { type: 'STUDENT' }, 'Keine Klasse'],
  ['users', { type: 'TEACHER' }, 'Kein Kürzel'],
  ['users', { type: 'TEACHER', shortcut: 'WEB' }, ''],
  ['bookables', { description: 'Physik' }, 'Physik'],
] as const)('describes %s such as %o', (type, data, text) => {
  expect(descriptionOf(makeEntity(type, data))).toBe(text)
})

it('names what lacks its name', () => {
  expect(titleOf(makeEntity('users', { type: 'STUDENT', meta: { displayname: 'Ben' } }))).toBe('Ben')
  expect(titleOf(makeEntity('grades', { meta: null }))).toBe('props not defined')
})

it('stores the chosen class, and fetches a child that has none', async () => {
  const selected = vi.fn()
  const { screen, user } = await open(() => h(ChooseEntity, { onSelected: selected }), { as: 'cora' })
  await user.click(await screen.findByRole('button', { name: /^Ben/ }))
  await vi.waitFor(() => expect(selected.mock.lastCall?.[0]).toMatchObject({ firstname: 'Ben' }))

  users.update(me.value!.id, { can: { 'view-timetables': 1 } })
  await user.click(await screen.findByRole('button', { name: 'Klassen' }))
  await user.click((await screen.findAllByRole('button', { name: /Klasse$/ }))[0]!)
  const [grade] = selected.mock.lastCall as [{ id: string }]
  expect(grades.find(grade.id)).toMatchObject(grade)
})
