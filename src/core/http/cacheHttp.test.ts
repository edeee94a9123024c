/*
 * Exercises the stored copies of replies: when they are answered with, when a reply is kept, and
 * how stored lists are edited. The tests set rules for a pretended platform, ask through
 * `cacheHttp`, and compare its immediate `data` with what `network` brings later. Nearly all of
 * them lean on one order: a stored copy wins over the network at first, so the copy's content
 * shows in `data` on the next visit.
 */
import { expect, it } from 'vitest'
import { me_id } from '@/models/people/me'
import { users } from '@/models/people/users'
import { open } from '@tests/open'
import { cacheHttp, disownReplies, EmptyReply, setStoredStatistics, upsertStored } from './cacheHttp'
import { storedReply } from './storage'

const page = () => null
const envelope = (data: unknown) => ({ status: 'SUCCESS', data, meta: {} })
/**
 * Gives the stored copy if there is one, and otherwise waits for the network, so the result also
 * shows whether something was kept.
 */
const stored = async (path: string) => (await cacheHttp<unknown[]>(path)).data

it('answers with the stored copy at once, and with the news when they are there', async () => {
  const { platform, sent } = await open(page)
  platform.rules.push({ path: '/list', status: 200, body: envelope(['old']), times: 1 })
  const first = await cacheHttp('/list')
  // With nothing stored, `data` has to wait for the network. Both values come from the one request
  // that was sent.
  expect([first.data, (await first.network).data, sent('GET', '/list').length]).toEqual([['old'], ['old'], 1])

  // This reply stays on its way until `reply()` is called, which proves that the second visit gets
  // 'old' without waiting for it.
  const reply = platform.hold('/list', { status: 200, body: envelope(['new']) })
  const second = await cacheHttp('/list')
  expect([second.data, second.headers['content-type']]).toEqual([['old'], 'application/json'])
  reply()
  expect((await second.network).data).toEqual(['new'])

  platform.rules.push({ path: '/list', status: 500 })
  const third = await cacheHttp('/list')
  expect(third.data).toEqual(['new'])
  // The broken server fails `network` alone. The copy, by now 'new', has been handed out before
  // and stays.
  await expect(third.network).rejects.toThrow('500')
})

it('keeps no reply without data, and none that belongs to a former account', async () => {
  const { platform, sent } = await open(page)
  platform.rules.push({ path: '/none', status: 200, body: envelope(null) })
  await expect(cacheHttp('/none')).rejects.toThrow(EmptyReply)

  const reply = platform.hold('/mine', { status: 200, body: envelope([1]) })
  const late = cacheHttp('/mine')
  // The request must be out before `disownReplies` runs. `fetchReply` notes the count of changes
  // just before it sends; raised earlier, the count would match again on arrival and the reply
  // would be kept.
  await expect.poll(() => sent('GET', '/mine')).toHaveLength(1)
  disownReplies()
  reply()
  await late
  platform.rules.push({ path: '/mine', status: 200, body: envelope([2]) })
  // Had the disowned reply been kept, its [1] would be answered here. Without a copy the network
  // answers, with [2].
  expect(await stored('/mine')).toEqual([2])
})

it('gives what one account has stored to no other one', async () => {
  const { platform } = await open(page, { as: 'anna' })
  platform.rules.push({ path: '/mine', status: 200, body: envelope([1]) })
  await (
    await cacheHttp('/mine')
  ).network
  expect(await storedReply('/mine')).toMatchObject({ data: [1] })
  users.insert({ id: 99, uuid: 'ada' })
  me_id.value = 99
  expect(await storedReply('/mine')).toBeUndefined()
})

it('changes stored lists, also when two changes come together', async () => {
  const { platform } = await open(page)
  const list = [
    { id: 1, uuid: 'a', meta: { name: 'A' } },
    { id: 2, uuid: 'b' },
    { id: 3, uuid: 'a' },
    { id: 9, uuid: 'z' },
  ]
  platform.rules.push({ path: '/list', status: 200, body: envelope(list) })
  await cacheHttp('/list')
  // Started together, the edits still run one after another. Statistics go to id 2; then id 4
  // replaces both items with uuid 'a', leaving 4, 2, 9; then id 5 comes first and the length of 3
  // cuts off id 9. `/unknown` has no stored list, so nothing is written for it.
  await Promise.all([
    setStoredStatistics('/list', 2, { read: 5 }),
    upsertStored('/list', { id: 4, uuid: 'a' }),
    upsertStored('/list', { id: 5, uuid: 'c' }, 3),
    upsertStored('/unknown', { id: 5, uuid: 'c' }),
  ])
  expect(await stored('/list')).toEqual([
    { id: 5, uuid: 'c' },
    { id: 4, uuid: 'a' },
    { id: 2, uuid: 'b', meta: { statistics: { read: 5 } } },
  ])
})
