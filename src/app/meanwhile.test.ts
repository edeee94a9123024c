/*
 * Lets a colleague change a record while ada has its form open, and then checks what her saving
 * sends. Each case opens a page, fills in the form, runs the colleague's change directly through
 * the API and presses the button. What she did not touch must go out with the colleague's value
 * and not with the one the form was opened with.
 */
import { expect, it } from 'vitest'
import { RouterView } from 'vue-router'
import { ClassbookApi } from '@/api/ClassbookApi'
import { ManagementApi } from '@/api/ManagementApi'
import { UsersApi } from '@/api/UsersApi'
import { open } from '@tests/open'
import { uuid } from '../../sandbox/records/uuid'

const school = uuid('school', 3)
const ANNA = 7
const BEN = 8

/** Where somebody changes something, what somebody else does before it is saved, and what has to be saved then. */
interface Case {
  /**
   * A function where the record must be created first, since its address contains the new id.
   */
  at: string | (() => Promise<string>)
  steps: (string | [field: string, text: string])[]
  meanwhile: () => Promise<unknown>
  button: string
  saved: object
}

/**
 * Set by the first case in at() and read in its meanwhile(), so the page has to be opened before
 * the colleague acts.
 */
let note = ''
/**
 * The illness begins on the first of the given month: for 2030-04-04 it runs from 2030-04-01
 * 00:00:00 to 2030-04-04 23:59:59. Two calls for one month thus differ in their end only.
 */
const illUntil = (day: string) => ({
  user_id: BEN,
  type_id: 2,
  comment: null,
  excuse_note: 'Fieber',
  begins_at: `${day.slice(0, 8)}01 00:00:00`,
  ends_at: `${day} 23:59:59`,
})

it.each<[what: string, Case]>([
  [
    'the end of an illness',
    {
      async at() {
        note = (await ClassbookApi.postAbsences(2, illUntil('2030-04-01'))).data.uuid
        return `/sicknotes/2/overview/?selectedAbsence=${note}&activeTab=ALL`
      },
      steps: ['Internen Kommentar hinzufügen', ['Interner Kommentar', 'Attest liegt vor']],
      meanwhile: () => ClassbookApi.putAbsencesById(2, note, illUntil('2030-04-04')),
      button: 'Änderungen speichern',
      saved: { comment: 'Attest liegt vor', ends_at: '2030-04-04 23:59:59' },
    },
  ],
  [
    'the role of a person',
    {
      at: `/users/${ANNA}/roles`,
      steps: ['Vertretungsplanung'],
      // The colleague leaves role 3 alone, and ada's click adds role 2. Saving has to send both, 3
      // and 2.
      meanwhile: () => UsersApi.putRoles(ANNA, { roles: [3] }),
      button: 'Rollen speichern',
      saved: { roles: [3, 2] },
    },
  ],
  [
    'the switch of a school',
    {
      at: `/management/${school}/school-data/edit-school`,
      steps: [['Schulwebsite', '/start']],
      // Given as false here, but expected as the string '0' in what the form sends back.
      meanwhile: () => ManagementApi.putSchoolSettings(school, { 'channels.messages.deletable': false }),
      button: 'Speichern',
      saved: { url: 'https://goethe.example/start', properties: { 'channels.messages.deletable': '0' } },
    },
  ],
])('leaves %s as a colleague has changed it meanwhile', async (_, { at, steps, meanwhile, button, saved }) => {
  const { screen, user, platform, router } = await open(RouterView, { as: 'ada' })
  await router.push(typeof at === 'string' ? at : await at())
  for (const step of steps)
    if (Array.isArray(step)) await user.type(await screen.findByLabelText(step[0]), step[1])
    else await user.click(await screen.findByText(step))
  await meanwhile()
  // Counted after the colleague's change, so that this request is not taken for one of the form's.
  const before = platform.received.length
  await user.click(screen.getByRole('button', { name: button }))
  const sent = () => platform.received.slice(before).filter(({ method }) => method === 'PUT')
  // The bodies may hold more fields than listed, but the array must have one element, so a second
  // PUT would fail the test.
  await expect.poll(() => sent().map(({ body }) => body)).toMatchObject([saved])
})
