import { clock } from '../clock.ts'
import { createHmac } from 'node:crypto'
import { Hono, type MiddlewareHandler } from 'hono'
import { acrossOrigins, observed } from '../observed.ts'
import { fieldsOf, text, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'

/** The bytes of a key as authenticators show it, or nothing when it is none. */
function decoded(secret: string): Buffer | undefined {
  const letters = secret.toUpperCase().replace(/=+$/, '')
  if (!/^[A-Z2-7]{8,}$/.test(letters)) return
  const bits = [...letters].map((letter) =>
    'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567'.indexOf(letter).toString(2).padStart(5, '0'),
  )
  return Buffer.from(
    bits
      .join('')
      .match(/.{8}/g)!
      .map((byte) => parseInt(byte, 2)),
  )
}

/** The six digits that count for half a minute. */
function totp(key: Buffer): string {
  const period = Buffer.alloc(8)
  period.writeBigUInt64BE(BigInt(Math.floor(clock.time() / 30_000)))
  const hash = createHmac('sha1', key).update(period).digest()
  return String((hash.readUInt32BE(hash.at(-1)! & 15) & 0x7fffffff) % 1e6).padStart(6, '0')
}

const ofThePlatform = [
  'cookie',
  'authorization',
  'frontend-version',
  'released-at',
  'kivo-canary-level',
  'x-xsrf_token',
]

/** Of authenticators, by the names that they chose. */
export const keysOf = state(() => new Map<string, Buffer>())

/** Refuses whoever tells this server something of the platform, with which it has nothing to do. */
const strangersOnly: MiddlewareHandler<Sandbox> = async (c, next) => {
  const told = ofThePlatform.filter((name) => c.req.header(name))
  if (told.length) return c.json({ error: `not for this service: ${told.join(', ')}` }, 400)
  return next()
}

/** Keeps the keys of an authenticator and computes its codes. It knows no accounts. */
export default new Hono<Sandbox>()
  .basePath('/two-factor')
  .use(acrossOrigins, observed, strangersOnly)
  .post('/key', async (c) => {
    const { key, secret } = await fieldsOf(c)
    const bytes = decoded(text(secret))
    if (!bytes || !text(key)) return c.json({ error: 'invalid key' }, 400)
    keysOf(c.var.platform).set(text(key), bytes)
    return c.json({ data: { uuid: key } })
  })
  .post('/codes', async (c) => {
    const keys = keysOf(c.var.platform)
    const wanted = Object.values(await fieldsOf(c)).map((entry) => ({
      uuid: text((entry as { uuid?: unknown })?.uuid),
    }))
    const known = wanted.filter(({ uuid }) => keys.has(uuid))
    return c.json({
      data: known.map(({ uuid }) => ({ uuid, totp: totp(keys.get(uuid)!) })),
      errors: wanted.filter((entry) => !known.includes(entry)),
    })
  })
  .get('/code/:uuid', (c) => {
    const uuid = c.req.param('uuid')
    const key = keysOf(c.var.platform).get(uuid)
    return key ? c.json({ data: { uuid, totp: totp(key) } }) : c.json({ error: 'unknown key' }, 404)
  })
  .delete('/key/:uuid', (c) => {
    keysOf(c.var.platform).delete(c.req.param('uuid'))
    return c.json({})
  })
