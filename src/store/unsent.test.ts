/*
 * Checks that unsent texts end up in the drafts exactly once, and that the page asks before
 * closing while uploads run.
 */
import { expect, it } from 'vitest'
import type { PendingMessage } from './chat'
import { readDrafts } from './drafts'
import { connectUnsent, holdsUnsent, keepUnsent, uploading } from './unsent'

it('keeps each unsent text once, also one that was sent while the sign-in was already ending', () => {
  const sent = (uuid: string, chat_id: number, content: string) =>
    ({ uuid, chat_id, content, type: 'MESSAGE' }) as PendingMessage
  const pending = [sent('a', 12, 'Bis morgen')]
  connectUnsent(() => pending)
  keepUnsent(7)
  pending.push(sent('b', 13, 'Wichtig'))
  // The second call builds on what was typed, not on the stored draft, so Bis morgen isn't
  // doubled.
  keepUnsent(7)
  expect(readDrafts(7)).toEqual({ 12: 'Bis morgen', 13: 'Wichtig' })
})

it('keeps the page until the files that are on their way have arrived, or failed', async () => {
  connectUnsent(() => [])
  // dispatchEvent gives false when a listener has prevented the default, so false means the
  // browser would ask.
  const closes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }))
  let arrive = () => {}
  let fail = () => {}
  const first = uploading(new Promise<void>((done) => (arrive = done)))
  const second = uploading(new Promise<void>((_, broken) => (fail = () => broken(new Error('broken')))))
  arrive()
  await first
  // One of two uploads is left, so the listener must stay.
  expect([holdsUnsent(), closes()]).toEqual([true, false])
  fail()
  await expect(second).rejects.toThrow('broken')
  expect([holdsUnsent(), closes()]).toEqual([false, true])
})
