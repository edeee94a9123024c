/*
 * Checks how a second, changed answer for the same list alters a table that also has rows from
 * elsewhere.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { Records } from './records'
import { syncEntityFromCache } from './syncEntityFromCache'

const page = () => null
const rooms = new Records<{ id: number; name: string }>({
  name: 'rooms',
  key: 'id',
  blank: () => ({ id: 0, name: '' }),
})
const names = () => rooms.all().map(({ name }) => name)

it('drops what the list no longer has, and nothing that it never had', async () => {
  const { platform } = await open(page)
  const answer = (...data: object[]) =>
    (platform.rules = [{ path: '/rooms', status: 200, body: { status: 'SUCCESS', data, meta: {} } }])
  answer({ id: 1, name: 'Aula' }, { id: 2, name: 'B12' })
  await syncEntityFromCache(rooms, '/rooms')
  rooms.insert({ id: 3, name: 'aus einer anderen Liste' })

  answer({ id: 2, name: 'B13' })
  await syncEntityFromCache(rooms, '/rooms')
  // Room 1 was in the former list and is missing now, so it goes; room 2 is updated; room 3 was in
  // neither list and stays.
  expect(names()).toEqual(['B13', 'aus einer anderen Liste'])
})
