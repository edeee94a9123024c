import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { startServer } from '../../../sandbox/server'
import type { Connection } from './connection'

let server: Awaited<ReturnType<typeof startServer>>
let connect: typeof import('./connection').connect
const open: Connection[] = []

vi.mock('@/core/settings/settings', async (original) => {
  const { settings } = await original<typeof import('@/core/settings/settings')>()
  return {
    settings: {
      ...settings,
      get broadcastUrl() {
        return server.url
      },
    },
  }
})

beforeAll(async () => {
  server = await startServer(0, () => (_, answer) => void answer.end())
  ;({ connect } = await vi.importActual<typeof import('./connection')>('./connection'))
})
afterAll(() => {
  open.forEach((connection) => connection.disconnect())
  void server.realtime.close()
})

const joins = () => server.platform.received.filter(({ method }) => method === 'JOIN')

it('hears its channel, joins again after a broken line, then with the present token, and tells of each joining', async () => {
  const ben = server.platform.person(8)!
  const newToken = () => server.platform.signIns.token(ben, 'laptop')
  let token = newToken()
  const heard = vi.fn()
  const joined = vi.fn()
  const connection = connect(() => token, joined)
  open.push(connection)
  connection.private('user.8').listen('.channels.read', heard)
  await vi.waitFor(() => expect(joins()).toHaveLength(1))
  server.realtime.push('user.8', 'channels.read', { channel: { id: 12 } })
  await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith({ channel: { id: 12 } }))

  await vi.waitFor(() => expect(joined).toHaveBeenCalledOnce())
  token = newToken()
  server.realtime.drop(8)
  await vi.waitFor(() => expect(joined).toHaveBeenCalledTimes(2), 8000)
  await vi.waitFor(() => expect(joins()[1]?.headers['authorization']).toBe(`Bearer ${token}`))
  server.realtime.push('user.8', 'channels.read', { channel: { id: 13 } })
  await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(2))
}, 15_000)
