/*
 * Sends real requests through `askServer` to a small server on a free port. The path decides what
 * that server does: it breaks the connection, stays silent, or echoes method, header and body with
 * status 422. `ask` fills in a complete request, of which a test replaces only what it is about.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, expect, it } from 'vitest'
import { CalledOff } from './requestError'
import { askServer, type Outgoing } from './transport'

const server = createServer((request, reply) => {
  reply.setHeader('access-control-allow-origin', location.origin)
  reply.setHeader('access-control-allow-credentials', 'true')
  reply.setHeader('access-control-allow-headers', 'x-name')
  // Without this the page could not read the ETag of a reply from another origin.
  reply.setHeader('access-control-expose-headers', 'etag')
  // The browser asks by OPTIONS before it sends a header of our own; that question ends here,
  // before the echo.
  if (request.method === 'OPTIONS') return reply.end()
  if (request.url === '/broken') return request.socket.destroy()
  if (request.url === '/slow') return
  reply.setHeader('etag', 'W/"a:b"').statusCode = 422
  request.on('data', (text) => reply.write(`${request.method} ${String(request.headers['x-name'])} ${text}`))
  request.on('end', () => reply.end())
}).listen(0)
afterAll(() => server.close())

const ask = (path: string, own: Partial<Outgoing> = {}) =>
  askServer({
    method: 'POST',
    address: `http://localhost:${(server.address() as AddressInfo).port}${path}`,
    headers: new Headers({ 'X-Name': 'Anna' }),
    body: 'Grüße',
    timeout: 60_000,
    withCredentials: true,
    ...own,
  })

it('brings a request to the server and its answer back, whatever its status', async () => {
  const sent: number[] = []
  const { status, headers, text } = await ask('/', { onUploadProgress: ({ loaded }) => sent.push(loaded) })
  // The upload counts bytes, not letters: ü and ß take two each in UTF-8, so 1 + 1 + 2 + 2 + 1 =
  // 7.
  expect([status, headers.get('ETag'), text, sent.at(-1)]).toEqual([422, 'W/"a:b"', 'POST Anna Grüße', 7])
})

it('says why there is no answer', async () => {
  await expect(ask('/broken')).rejects.toThrow('Network Error')
  await expect(ask('/slow', { timeout: 50 })).rejects.toThrow('timeout of 50ms exceeded')
  const stop = new AbortController()
  const running = ask('/slow', { signal: stop.signal })
  stop.abort()
  await expect(running).rejects.toBeInstanceOf(CalledOff)
  await expect(ask('/', { signal: stop.signal })).rejects.toBeInstanceOf(CalledOff)
})
