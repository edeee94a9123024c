/*
 * Runs the account functions against a simulated platform and checks what they leave in the user
 * records, the family relations, the stored copy of the signed-in user and the language. A test
 * signs in as a named person, prepares the platform's answers by path where it needs special ones,
 * calls a function and then reads the shared state through `me`, `users` or `childsOf`. Answers
 * are pushed before the call, because the call sends its request at once.
 */
import { expect, it } from 'vitest'
import { UsersApi } from '@/api/UsersApi'
import { language } from '@/core/text/texts'
import { useUsersStore } from '@/store/session/users'
import { open } from '@tests/open'
import {
  cancelAccountDeletion,
  completeProfile,
  deleteChild,
  getFamily,
  getUserProfile,
  reloadMe,
  setLanguage,
  updateProps,
} from './account'
import { me, me_id, mySchool } from './me'
import { isTrackable } from './tracking'
import { childsOf, parentsOf, users } from './users'

const page = () => null

it('stores switches among the settings as such, and all settings of the answer', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const data = { a: '1', b: '0', c: 'abc', d: 2 }
  platform.rules.push({ path: '/users/7/settings', status: 200, body: { status: 'SUCCESS', data, meta: {} } })
  await updateProps({ a: '1' })
  // The strings '1' and '0' become booleans, while 'abc' and the number 2 stay as they came. Only
  // `a` was sent; the other three are there because the whole answer is stored.
  expect(me.value?.properties).toEqual({ a: true, b: false, c: 'abc', d: 2 })
})

it('keeps each of two switches, whichever answer comes last', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const answer = (data: object, delay: number) =>
    platform.rules.push({
      path: '/users/7/settings',
      status: 200,
      body: { status: 'SUCCESS', data, meta: {} },
      delay,
      times: 1,
    })
  // The first answer comes 50 ms late and still says that `b` is off. Stored over the second one
  // as it is, it would switch `b` back. `userUserPropsById` calls `users.awaiting` before it
  // sends, so the order of asking counts and not that of arrival.
  answer({ a: '1', b: '0' }, 50)
  answer({ a: '1', b: '1' }, 0)
  await Promise.all([updateProps({ a: true }), updateProps({ b: true })])
  expect(me.value?.properties).toEqual({ a: true, b: true })
})

it.each([
  [
    'his name',
    () => completeProfile({ sex: 'm', firstname: 'Nils', lastname: 'Berg', title: '' }, 13),
    { lastname: 'Berg' },
  ],
  [
    'his answers',
    () => updateProps({ 'users.hints.news.hidden': true }),
    { properties: { 'users.hints.news.hidden': true } },
  ],
  ['that he wants no statistics', () => isTrackable(false), { is_trackable: false }],
])('knows at once at the next start what somebody has told: %s', async (_, tell, told) => {
  const { platform } = await open(page, { as: 'nils' })
  // Without this, the case that declines statistics might find false there already and prove
  // nothing.
  platform.person(13)!.is_trackable = true
  // Waiting for `network` lets the fresh reply arrive first, so that there is a stored copy for
  // `rememberMe` to change.
  await (
    await UsersApi.getSelfUser()
  ).network
  await tell()
  // `data` is read without waiting for `network`: it is what the next start shows first.
  expect((await UsersApi.getSelfUser()).data).toMatchObject({ id: 13, ...told })
})

it('takes a removed child out of the family', async () => {
  const { platform } = await open(page, { as: 'cora' })
  const [child] = childsOf(me.value!)
  // The answer says nothing about children, so storing it cannot end the relation. `part` has to
  // delete the pair of child and parent itself.
  const data = { id: me.value!.id }
  const path = `/users/${data.id}/childs/remove`
  platform.rules.push({ path, status: 200, body: { status: 'SUCCESS', data, meta: {} } })
  await deleteChild(child!.id, data.id)
  expect(childsOf(me.value!)).not.toContain(child)
})

it('knows after the next start that a child was taken out of the family elsewhere', async () => {
  const { platform } = await open(page, { as: 'cora' })
  const [ben, emma] = childsOf(me.value!)
  const { children } = platform.person(me.value!.id)!
  // Changes the family on the platform alone; the records here still hold both children.
  children.splice(0, 1)
  // begins with the stored copy
  await useUsersStore().getSelf()
  // Both directions count: the mother has only Emma left, and Ben has no parent any more.
  expect([childsOf(me.value!), parentsOf(ben!)]).toEqual([[emma], []])
})

it('speaks another language only when the signed-in user wants it', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const answer = (id: number, locale: string) =>
    platform.rules.push({
      path: `/users/${id}/update-locale`,
      status: 200,
      body: { status: 'SUCCESS', data: { id, locale }, meta: {} },
    })
  answer(8, 'en')
  await setLanguage(8, 'en')
  // Anna is user 7, so for user 8 only the record changes. `setLanguage` switches the application
  // when the id equals `me_id`.
  expect([users.find(8)?.locale, language.value]).toEqual(['en', 'de'])
  answer(7, 'en')
  await setLanguage(7, 'en')
  expect(language.value).toBe('en')
})

it('keeps the name of a user whose deletion is called off', async () => {
  const { platform } = await open(page, { as: 'anna' })
  // There is no name in this answer. `cancelAccountDeletion` takes the two deletion fields from it
  // and spreads them over the old `meta`; storing the answer as a whole could lose `displayname`.
  const data = { id: 7, deletion_request_submitted: null, deletion_request_approved: null }
  platform.rules.push({ path: '/users/7/cancel-deletion', status: 200, body: { status: 'SUCCESS', data, meta: {} } })
  const { displayname } = me.value!.meta
  await cancelAccountDeletion()
  expect(me.value?.meta).toEqual(expect.objectContaining({ displayname, deletion_request_submitted: null }))
})

it('leaves a mother all her rights when she looks at her child, whose record names her without them', async () => {
  await open(page, { as: 'cora' })
  const before = [me.value?.can, mySchool.value]
  const [child] = childsOf(me.value!)
  await getUserProfile(child!.id)
  await getFamily(child!.id)
  expect([me.value?.can, mySchool.value]).toEqual(before)
})

it('leaves on the profile of a child what a parent may do there, when the family comes after it', async () => {
  await open(page, { as: 'cora' })
  // A function, so that each look finds the record as it is after the latest reply.
  const child = () => childsOf(me.value!)[0]!
  await getUserProfile(child().id)
  expect(child().can).toMatchObject({ 'request-new-code': 1 })
  await getFamily(me.value!.id)
  // `users.trim` lays the rights from the family over those already known, so the right from the
  // profile survives. It also sets `register` to 0 unless the family says otherwise.
  expect(child().can).toMatchObject({ 'request-new-code': 1, register: 0 })
})

it('asks for nobody when a screen closes as its user signs out', async () => {
  const { platform } = await open(page, { as: 'anna' })
  me_id.value = null
  platform.received.length = 0
  reloadMe()
  // `reloadMe` returns no promise to wait for, so a request sent by mistake gets 50 ms to show up.
  await new Promise((passed) => setTimeout(passed, 50))
  expect(platform.received).toEqual([])
})
