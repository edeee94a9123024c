/*
 * Tests how stored messages become the entries of a chat and how these are cut into pieces. The
 * first test checks what each entry shows, the second that entries and pieces remain the same
 * objects while messages are added at either end. Messages are written to the store and read back
 * with all.
 */
import { expect, it } from 'vitest'
import { message } from '@/models/chat/message'
import { createMessageOptions, type Circumstances } from './messageOptions'
import { createPieces } from './pieces'

const chat: Circumstances = { userId: 7, color: 'primary', showReplyOption: true, readAt: '2024-05-01 10:00:00' }
const ben = { id: 8, firstname: 'Ben', lastname: 'Keller', meta: { displayname: 'Ben Keller' } }

const write = (uuid: string, created_at: string, user_id = 8, fields = {}) =>
  message.insertOrUpdate({ uuid, chat_id: 1, user_id, user: ben, type: 'MESSAGE', created_at, ...fields })
const all = () => message.where('chat_id', 1)

it('shows the day, the author and the marker of unread messages where they change', () => {
  write('a', '2024-04-30 23:59:00')
  write('b', '2024-05-01 00:01:00')
  // Written exactly at readAt, which still counts as read, so the marker appears first at the
  // message of 10:01.
  write('c', '2024-05-01 10:00:00')
  write('d', '2024-05-01 10:00:00', 7)
  write('e', '2024-05-01 10:01:00', 8, { type: 'HINT' })
  write('f', '2024-05-01 10:02:00', 8, { user: null })
  const options = createMessageOptions()(all(), chat)
  const marks = options.map(({ showDate, showAuthor, showNotReadBadge }) =>
    [showDate && 'date', showAuthor && 'author', showNotReadBadge && 'unread'].filter(Boolean).join(' '),
  )
  // The last message has the same user as the one before it, yet shows its author again because a
  // hint stands between.
  expect(marks).toEqual(['date author', 'date', '', 'author', 'author unread', 'author'])
  expect(options.map(({ isMine, author }) => (isMine ? 'me' : author)).slice(3)).toEqual([
    'me',
    'Ben Keller',
    expect.stringMatching(/\S/),
  ])
})

it('keeps every entry and piece for which nothing changed', () => {
  for (let index = 100; index < 300; index++) write(`old-${index}`, `2024-05-01 09:00:00.${index}`)
  const entries = createMessageOptions()
  const pieces = createPieces<{ uuid: string }>()
  const draw = () => pieces(entries(all(), chat))

  const before = draw()
  write('new', '2024-05-01 11:00:00')
  const after = draw()
  expect(after.flat()).toHaveLength(201)
  // The 200 old messages fill five pieces of 40, so the new one begins a sixth. At most one
  // earlier piece may be replaced.
  expect(before.filter((piece) => !after.includes(piece)).length).toBeLessThanOrEqual(1)

  write('older', '2024-05-01 08:00:00')
  // The older message gets a piece of its own, because the former first message is known as the
  // beginning of a piece and begins one again.
  const [first, second, ...others] = draw()
  expect(first!.map(({ uuid }) => uuid)).toEqual(['older'])
  // the former first message has lost its date
  expect(second!.slice(1)).toEqual(after[0]!.slice(1))
  // The first two pieces are taken off, so the others line up with the earlier ones from the
  // second on.
  expect(others.every((piece, index) => piece === after[index + 1])).toBe(true)
})
