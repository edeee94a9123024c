/*
 * Checks how a user's change is joined with what others have changed since he began, and when he
 * is asked first. Each row of the table is run through `saveChange` with a pretended `read` and
 * `write`, and what arrives in `stored` is compared with `sent`. Open questions appear in the
 * shared `questions`, so every question has to be closed before the next run. The last two tests
 * cover a deleted record and `isAsShown`.
 */
import { expect, it } from 'vitest'
import { questions } from '@/core/notices/confirmModal'
import { isAsShown, saveChange } from './saveChange'

type Fields = Record<string, unknown>
const note: Fields = { text: 'Seite 12', minutes: 20 }

// `before` is what the user saw, `written` what he made of it, `now` what the platform has. In the
// row of ids he took away 1 and added 3 while somebody else added 4: from [1, 2, 4] the 1 goes and
// the 3 joins at the end, which gives [2, 4, 3]. A question comes only where both changed the same
// thing differently.
it.each<[string, { before: unknown; written: unknown; now: unknown; sent: unknown; isAsked?: boolean }]>([
  [
    'sends what nobody else has changed',
    { before: note, written: { ...note, minutes: 30 }, now: note, sent: { ...note, minutes: 30 } },
  ],
  [
    'puts it beside what somebody else has changed',
    {
      before: note,
      written: { ...note, minutes: 30 },
      now: { ...note, text: 'Seite 14' },
      sent: { text: 'Seite 14', minutes: 30 },
    },
  ],
  [
    'takes nothing away that an answer leaves out',
    { before: note, written: note, now: { text: 'A' }, sent: { text: 'A', minutes: 20 } },
  ],
  [
    'keeps fields that are new, and those within others',
    {
      before: { on: { a: 1 } },
      written: { on: { a: 2 } },
      now: { on: { a: 1, b: 1 }, at: 1 },
      sent: { on: { a: 2, b: 1 }, at: 1 },
    },
  ],
  ['asks nobody who has written the same', { before: 'A', written: 'B', now: 'B', sent: 'B' }],
  ['asks whose words may stand', { before: 'A', written: 'B', now: 'C', sent: 'B', isAsked: true }],
  ['adds to a list of ids, and takes away', { before: [1, 2], written: [2, 3], now: [1, 2, 4], sent: [2, 4, 3] }],
  ['gives back nothing that was taken away', { before: [1, 2], written: [1, 2, 3], now: [1], sent: [1, 3] }],
  [
    'takes lists of records whole',
    { before: [{ id: 1 }], written: [{ id: 2 }], now: [{ id: 3 }], sent: [{ id: 2 }], isAsked: true },
  ],
])('%s', async (_, { before, written, now, sent, isAsked = false }) => {
  // Each call has a `stored` of its own, so the second run below cannot be confused with the
  // first.
  const save = () => {
    const stored: unknown[] = []
    const read = () => Promise.resolve({ data: now, by: 'Anna', text: 'C' })
    const write = (data: unknown) => Promise.resolve(stored.push(data))
    return { stored, answer: saveChange({ before, written, read, write }) }
  }
  const { stored, answer } = save()
  // `saveChange` reads before it asks. A timer fires after the promises that are already settled
  // have had their turn, so a question would be open by now.
  await new Promise((passed) => setTimeout(passed))
  expect(questions.map(({ title, text }) => [title, text])).toEqual(
    isAsked ? [['Anna hat das inzwischen geändert', 'C']] : [],
  )
  // Where nothing is disputed there is no question, and these two lines do nothing.
  questions[0]?.answer(true)
  questions[0]?.close()
  await answer
  expect(stored).toEqual([sent])
  if (!isAsked) return
  // The same dispute again, this time closed without an answer. That counts as a no: nothing is
  // written and the result is undefined.
  const other = save()
  await expect.poll(() => questions).toHaveLength(1)
  questions[0]!.close()
  expect([await other.answer, other.stored]).toEqual([undefined, []])
})

it('sends nothing of what somebody has deleted', async () => {
  // Rejects when called, so the test would fail if anything were sent for a deleted record.
  const write = () => Promise.reject(new Error('sent'))
  expect(await saveChange({ before: 'A', written: 'B', read: () => Promise.resolve(undefined), write })).toBeUndefined()
})

it('lets a user decide again once something else is there', async () => {
  const screen = ['5a']
  // The copy of `screen` is what the user saw at that moment. The first decision finds '5b'
  // besides '5a', answers false and has `show` fill the screen; the second compares the same two
  // ids and answers true.
  const decide = () =>
    isAsShown(
      [...screen],
      () => Promise.resolve(['5a', '5b']),
      (now) => screen.splice(0, 9, ...now),
    )
  expect([await decide(), await decide()]).toEqual([false, true])
})
