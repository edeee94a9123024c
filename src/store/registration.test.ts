/*
 * Checks what an activation code sets up: the person, the steps, the language, the classes and the
 * school, and that a signed-in user is left untouched by it.
 */
import { expect, it } from 'vitest'
import { language } from '@/core/text/texts'
import { me, mySchool } from '@/models/people/me'
import { users } from '@/models/people/users'
import { open } from '@tests/open'
import { useRegistrationStore } from './registration'
import { useRootStore } from './session/root'

it('prepares the registration of whoever an activation code belongs to', async () => {
  const { platform } = await open(() => null)
  const answer = (path: string, data: object) =>
    platform.rules.push({ path: `/registration/${path}`, status: 200, body: { data, meta: {} } })
  const school = { id: 3, name: 'Goethe-Schule', slink: 'goethe' }
  answer('activationkey/steps', { user: { id: 90, firstname: 'Eva', locale: 'en', school }, steps: ['name', 'email'] })
  // JavaScript lists integer keys in ascending order, so 5a comes before 7b although it is written
  // second. Roles are left out here, and the store is expected to give an empty list.
  answer('information', { grades: { 7: { id: 7, name: '7b' }, 5: { id: 5, name: '5a' } } })
  // Somebody known from before, who has to be gone after the check: user 90 alone remains.
  users.insert({ id: 1 })

  const registration = useRegistrationStore()
  expect(await registration.checkActivationKey({ code: 'ABC', school_id: 3 })).toBe(true)
  expect(users.all().map(({ id }) => id)).toEqual([90])
  expect([registration.user?.firstname, registration.steps, language.value]).toEqual(['Eva', ['name', 'email'], 'en'])
  expect([registration.grades.map(({ name }) => name), registration.roles]).toEqual([['5a', '7b'], []])
  expect(useRootStore().school?.name).toBe('Goethe-Schule')
})

it('leaves somebody who is signed in and opens the letter of another account who he is', async () => {
  const { platform } = await open(() => null, { as: 'cora' })
  // A person of the simulated platform whose account still waits for activation, and so not the
  // one who is signed in.
  const { code, school_id } = platform.people.find((person) => person.state === 'PENDING' && person.code)!
  const before = [me.value, mySchool.value]
  await useRegistrationStore().checkActivationKey({ code: code!, school_id })
  expect([me.value, mySchool.value]).toEqual(before)
})
