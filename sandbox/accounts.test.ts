/*
 * Checks the ways into an account by sending requests to the sandbox's API: second factor,
 * forgotten password, identity provider, registration by letter and authenticator codes. A fresh
 * platform before each test gives known people and no mails left over from another test. What
 * would reach somebody by mail is read straight from the platform's records and then sent back
 * through the API.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'

let { platform, api, as } = freshPlatform()
beforeEach(() => {
  ;({ platform, api, as } = freshPlatform())
})

/** Asks without having signed in. */
const ask = async (method: string, path: string, body?: object) => {
  // Reads the binding `api` at the time of the call, so it reaches the platform of the running
  // test although it is defined once. Without a body nothing is serialised, as GET requires.
  const headers = { 'content-type': 'application/json' }
  const reply = await api.request(path, { method, headers, body: body && JSON.stringify(body) })
  const { data } = (await reply.json()) as { data: Record<string, unknown> }
  return { status: reply.status, data }
}
const signIn = (fields: object) => ask('POST', '/v1/auth/login', fields)

it('mails a code to those who want a second factor, and lets them in with that one only', async () => {
  await as('anna')('POST', '/users/7/2fa', { tfa_mode: 'email', password: 'kivo' })
  const anna = { identifier: 'anna', password: 'kivo' }
  // The right password alone yields the mode and no access token; the code has gone out by mail
  // meanwhile.
  expect((await signIn(anna)).data).toEqual({ tfa_mode: 'email' })
  const { code } = platform.mails[0]!
  // A wrong code must not use up the mailed one, which still works on the next line and is refused
  // only when it comes a second time.
  expect((await signIn({ ...anna, token: '1' })).status).toBe(400)
  expect((await signIn({ ...anna, token: code })).data).toHaveProperty('access_token')
  expect((await signIn({ ...anna, token: code })).status).toBe(400)
})

it('sends a link with which a forgotten password is set anew, once', async () => {
  const email = platform.person(8)!.email
  await ask('POST', '/v1/auth/password-reset', { email, slink: 'goethe' })
  // An unknown address adds no mail, so two requests leave exactly one.
  await ask('POST', '/v1/auth/password-reset', { email: 'nobody@goethe.example', slink: 'goethe' })
  expect(platform.mails).toHaveLength(1)
  const token = new URL(platform.mails[0]!.link!).searchParams.get('token')
  const confirm = (password: string) => ask('POST', '/v1/auth/password-reset/confirm', { token, password })
  // Refusing the short password leaves the token valid for the next try. After that success the
  // same good password fails for the token alone.
  expect((await confirm('kurz')).data).toEqual({ fields: ['password'] })
  expect((await confirm('lang genug')).status).toBe(200)
  expect((await confirm('lang genug')).data).toEqual({ fields: ['token'] })
  expect((await signIn({ identifier: 'ben', password: 'lang genug' })).status).toBe(200)
})

it('brings somebody from the identity provider back with a code that counts once', async () => {
  const back = encodeURIComponent('https://app.example/sso-verify/goethe')
  const chosen = await api.request(`/sandbox/identity/chosen/8?redirect_uri=${back}&state=FENRA`)
  const address = new URL(chosen.headers.get('location')!)
  expect([address.pathname, address.searchParams.get('state')]).toEqual(['/sso-verify/goethe', 'FENRA'])
  const exchange = () => ask('POST', '/v1/auth/login-idm', { slink: 'goethe', code: address.searchParams.get('code') })
  expect((await exchange()).data).toHaveProperty('access_token')
  expect((await exchange()).status).toBe(400)
  // A return address that would run a script is refused before anybody is sent there.
  expect((await api.request('/sandbox/identity/login?redirect_uri=javascript:alert(1)')).status).toBe(400)
})

it('registers a parent with the code of a letter, and then her child', async () => {
  expect(platform.channels).not.toHaveLength(0) // they have been there for long
  const query = 'code=paula2345678&school_id=3'
  const { data } = await ask('GET', `/v1/registration/activationkey/steps?${query}`)
  expect(data['steps']).toEqual(expect.arrayContaining(['intro_parent_1', 'confirmation', 'child-credentials']))
  const form = { ...(data['user'] as object), username: 'paula', email: '', password: 'lang genug' }
  expect((await ask('POST', '/v1/registration/activationkey/register', form)).status).toBe(200)
  // The identical form is refused the second time, so one letter cannot make two accounts.
  expect((await ask('POST', '/v1/registration/activationkey/register', form)).status).toBe(400)

  const paula = as('paula')
  expect((await paula('GET', '/users/self/channels/chats')).list).toMatchObject([{ name: 'Eltern 7b' }])
  const [child] = (await paula('GET', '/users/self/family')).list
  expect(child).toMatchObject({ firstname: 'Leni', can: { register: 1 } })
  // The row goes back whole, with the relation added; the right to register then drops from 1 to
  // 0.
  const registered = await paula('PUT', '/users/self/childs', { ...child, family_relation: { value: 'MOTHER' } })
  expect(registered.data['can']).toEqual({ register: 0 })
})

it('computes the codes that an authenticator shows', async () => {
  const time = Date.now
  Date.now = () => 59_000 // known: at this time the key below gives 287082
  await ask('POST', '/sandbox/two-factor/key', { key: 'a', secret: 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ', issuer: 'RAZ' })
  const codes = await api.request('/sandbox/two-factor/codes', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify([{ uuid: 'a' }, { uuid: 'b' }]),
  })
  // Put back before the comparison, so that a failing one does not leave later tests at 59
  // seconds.
  Date.now = time
  expect(await codes.json()).toEqual({ data: [{ uuid: 'a', totp: '287082' }], errors: [{ uuid: 'b' }] })
})
