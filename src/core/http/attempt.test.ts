/*
 * Checks that whatever fails while a user waits reaches him as exactly one message, whichever
 * layer tells it. Both ways of telling are replaced by spies that push their text into the shared
 * `told`, so a sentence from `send` and one from `attempt` land in the same list and a double
 * would show as a second entry. The list is emptied before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as notices from '@/core/notices/notices'
import * as telling from '@/core/notices/tellOnce'
import { open } from '@tests/open'
import { answerTo, attempt } from './attempt'
import { send, type CallOptions } from './http'

const told: unknown[] = []
vi.spyOn(notices, 'notice').mockImplementation(({ text }) => void told.push(text))
vi.spyOn(telling, 'tellOnce').mockImplementation((text) => void told.push(text))
beforeEach(() => void (told.length = 0))

const inWords = { status: 422, body: { data: null, meta: { errors: ['Zu lang.', 'Zu spät.'] } } }
const quiet = { showMessages: false }

it.each<[string, object, CallOptions, string]>([
  ['a refusal in words', inWords, {}, 'Zu lang.\nZu spät.'],
  ['a refusal in words that stay hidden', inWords, quiet, 'Zu lang.\nZu spät.'],
  ['a proxy without words', { status: 502, body: '<h1>Bad gateway</h1>' }, {}, 'Das hat nicht geklappt.'],
  ['a broken server', { status: 500, body: { data: null } }, quiet, 'Das hat nicht geklappt.'],
  ['a time limit', { delay: 100 }, { timeout: 20 }, 'Internetverbindung'],
  [
    'a lost connection',
    { status: 200, body: 'Welcome to our network' },
    { method: 'post' } as CallOptions,
    'aktualisiert',
  ],
])('tells once what a user did not get: %s', async (_, rule, options, text) => {
  const { platform } = await open(() => null, { as: 'anna' })
  platform.rules.push({ path: '/notes', ...rule })
  let failure: unknown
  const ask = async () => {
    try {
      await send({ url: '/notes', ...options })
    } catch (reason) {
      // The same object goes to `answerTo` below. What has been told is remembered by identity in
      // a WeakSet, so a new error with the same text would be told again.
      failure = reason
      throw reason
    }
  }
  expect(await attempt(ask)).toBe(false)
  expect(told).toEqual([expect.stringContaining(text)])
  // whoever hands it on to another that tells failures
  await answerTo(() => Promise.reject(failure as Error))
  expect(told).toHaveLength(1)
})

it('says nothing of what the user called off, and hands on faults of ours', async () => {
  await open(() => null)
  const cancel = new AbortController()
  // Not awaited yet, so that the abort comes while the request is still under way.
  const asked = attempt(() => send({ url: '/notes', signal: cancel.signal }))
  cancel.abort()
  expect(await asked).toBe(false)
  expect(told).toEqual([])
  // A TypeError is no failed request: `answerTo` tells the general sentence and then throws it on,
  // so `told` grows from none to one.
  await expect(attempt(() => Promise.reject(new TypeError('x is undefined')))).rejects.toThrow('x is')
  expect(told).toHaveLength(1)
})
