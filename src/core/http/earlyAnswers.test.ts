/*
 * Checks when a request is served from `window.earlyAnswers` in place of the server. The pretended
 * server says 'late' to everything, so any other text must have come from an early answer or a
 * stored copy. `prepare` first sends a real request to learn its address and headers, because
 * `takeEarly` hands an answer over only where both agree.
 */
import { expect, it, vi } from 'vitest'
import { cacheHttp } from './cacheHttp'
import { authorize, connectServer, send } from './http'

const answer = (text: string, status = 200) => ({ status, headers: new Headers({ 'content-type': 'a/json' }), text })
const server = vi.fn(() => Promise.resolve(answer('{"data":"late"}')))
connectServer(server)

/** Asks once to learn how, then has the same answered early. */
async function prepare(fetchEarly: () => Promise<ReturnType<typeof answer>>): Promise<void> {
  authorize('anna')
  await send({ url: '/users/self' })
  const [[{ address, headers }]] = server.mock.calls as unknown as [[{ address: string; headers: Headers }]]
  // Forgets the request that was sent for learning, so that a test counts only what comes after
  // it.
  server.mockClear()
  const early = fetchEarly()
  early.catch(() => {}) // as the start page does
  window.earlyAnswers = { [address]: { headers: Object.fromEntries(headers), answer: early } }
}
const ask = async () => (await send<string>({ url: '/users/self' }))?.data

it('takes an early answer once', async () => {
  await prepare(() => Promise.resolve(answer('{"data":"early"}')))
  // The first request takes the entry and deletes it, so the second finds none and goes to the
  // server, which is the one call counted.
  expect([await ask(), await ask(), server.mock.calls.length]).toEqual(['early', 'late', 1])
})

it('shows an early answer that is here at once, in place of the stored one', async () => {
  await prepare(() => Promise.resolve(answer('{"data":"stored"}')))
  await (
    await cacheHttp('/users/self')
  ).network
  await prepare(() => Promise.resolve(answer('{"data":"fresh"}')))
  // With this mark `cacheHttp` skips the stored copy. Without it, 'stored' from the first half
  // would be shown first.
  for (const early of Object.values(window.earlyAnswers!)) early.isHere = true
  expect((await cacheHttp('/users/self')).data).toBe('fresh')
})

it('leaves what was asked in the name of somebody else', async () => {
  await prepare(() => Promise.resolve(answer('{"data":"of Anna"}')))
  // Entry and request now differ in a header, so `takeEarly` returns before it deletes anything
  // and the server is asked.
  authorize('ben')
  expect(await ask()).toBe('late')
})

it('asks again when the line was broken', async () => {
  await prepare(() => Promise.reject(new TypeError('Failed to fetch')))
  expect(await ask()).toBe('late')
})
