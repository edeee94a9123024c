import Echo from 'laravel-echo'
import { io, type Socket } from 'socket.io-client'
import { settings } from '@/core/settings/settings'
import type { Connection } from './connection'

/** So long, in milliseconds, the server may take to let somebody in. It does not tell when it has. */
const admission = 500

/** The connection itself, in the protocol of the platform's realtime server. */
export function openLine(token: () => string | null, joined: () => void): Connection {
  const echo = new Echo<'socket.io'>({
    broadcaster: 'socket.io',
    client: io,
    host: settings.broadcastUrl,
    auth: {
      headers: {
        // read at each joining: after a night the first token is no longer good
        get Authorization() {
          return `Bearer ${token()}`
        },
      },
    },
    transports: ['websocket'],
    forceNew: true,
    withoutInterceptors: true,
  })
  const { connector } = echo
  const socket = connector.socket as unknown as Socket
  const rejoin = () => Object.values(connector.channels).forEach((channel) => channel.subscribe())
  let pause: ReturnType<typeof setTimeout>
  let joining: ReturnType<typeof setTimeout>

  socket.on('connect', () => (joining = setTimeout(joined, admission)))
  socket.on('disconnect', (reason) => {
    clearTimeout(joining)
    // a server that restarts says goodbye, and then the client would stay away
    if (reason !== 'io server disconnect') return
    pause = setTimeout(() => socket.connect(), 1000 + Math.random() * 2000)
    socket.once('connect', rejoin)
  })

  return {
    private: (name) => echo.private(name),
    leave: (name) => echo.leave(name),
    disconnect() {
      clearTimeout(pause)
      clearTimeout(joining)
      echo.disconnect()
    },
    rejoin,
  }
}
