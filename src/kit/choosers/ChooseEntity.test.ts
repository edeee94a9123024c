/*
 * Checks the texts that describe an entity, the search in the entity list and what choosing an
 * entry does to the stored records. The first tests call the helpers directly, the later ones
 * press through the mounted components as a signed-in user.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { h } from 'vue'
import { TimetableApi } from '@/api/TimetableApi'
import { me } from '@/models/people/me'
import { users } from '@/models/people/users'
import { grades } from '@/models/timetable/grades'
import { open } from '@tests/open'
import ChooseEntity from './ChooseEntity.vue'
import EntityList from './EntityList.vue'
import { descriptionOf, makeEntity, titleOf } from './entity'

// Puts the real getTimetableEntities back, which the search test replaces.
afterEach(() => void vi.restoreAllMocks())

// The first two students have no class either, yet get another text: a pending state and an expiry
// date come before the missing class.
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
  // With meta null the path to the title breaks off halfway, which gives this text and not an
  // empty one.
  expect(titleOf(makeEntity('grades', { meta: null }))).toBe('props not defined')
})

it('shows what the latest search found, though an earlier one answers last', async () => {
  type Found = Awaited<ReturnType<typeof TimetableApi.getTimetableEntities>>
  // Keeps the resolver of each request under its search text, so the test decides which is
  // answered first.
  const answers = new Map<string, (found: Found) => void>()
  vi.spyOn(TimetableApi, 'getTimetableEntities').mockImplementation(
    (_type, _paginated, _page, search) => new Promise((answer) => answers.set(search, answer)),
  )
  const { screen, user } = await open(() => h(EntityList, { type: 'grades' }))
  await user.type(await screen.findByRole('searchbox'), '7b{Enter}')
  // Answers in reverse: the later search '7b' first, then the one made on opening, whose row would
  // be 'Klasse 5a'.
  for (const search of ['7b', '']) {
    const found = { data: [{ id: search, meta: { displayname: `Klasse ${search || '5a'}` } }] }
    answers.get(search)!({ ...found, network: Promise.resolve(found) } as never)
    // A timer runs after the pending promise callbacks, so each answer is worked through before
    // the next step.
    await new Promise((passed) => setTimeout(passed))
  }
  screen.getByText('Klasse 7b')
  expect(screen.queryByText('Klasse 5a')).toBeNull()
})

it('stores the chosen class, and fetches a child that has none', async () => {
  const selected = vi.fn()
  const { screen, user } = await open(() => h(ChooseEntity, { onSelected: selected }), { as: 'cora' })
  await user.click(await screen.findByRole('button', { name: /^Ben/ }))
  await vi.waitFor(() => expect(selected.mock.lastCall?.[0]).toMatchObject({ firstname: 'Ben' }))

  // Cora gets the right to view timetables only now, before the test looks for the button of the
  // classes.
  users.update(me.value!.id, { can: { 'view-timetables': 1 } })
  await user.click(await screen.findByRole('button', { name: 'Klassen' }))
  await user.click((await screen.findAllByRole('button', { name: /Klasse$/ }))[0]!)
  const [grade] = selected.mock.lastCall as [{ id: string }]
  // The choice must be found in the table itself, not just be handed to the listener.
  expect(grades.find(grade.id)).toMatchObject(grade)
})

it('leaves a teacher who looks for himself among the people all his rights', async () => {
  const { screen, user } = await open(() => h(ChooseEntity), { as: 'anna' })
  const before = me.value
  await user.click(await screen.findByRole('button', { name: 'Personen' }))
  await user.click(await screen.findByRole('button', { name: /^Anna Weber/ }))
  // toBe asks for the very same object, so a record replaced by the shorter one of the list would
  // fail even if it looked alike.
  expect(me.value).toBe(before)
})
