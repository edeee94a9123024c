import { setTimeout as wait } from 'node:timers/promises'
import type { HttpBindings } from '@hono/node-server'
import type { Context, MiddlewareHandler } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import { formOf, reply, type Request, type Sandbox } from './requests.ts'

const requestHeaders =
  'authorization, content-type, frontend-version, released-at, kivo-canary-level, x-xsrf_token, school, version-uuid'

/** OPTIONS is a method of the platform too; only a browser's preflight names the method that it wants to use. */
export const acrossOrigins: MiddlewareHandler = async (c, next) => {
  const preflight = c.req.method === 'OPTIONS' && c.req.header('access-control-request-method')
  if (preflight) c.res = new Response(null, { status: 204 })
  else await next()

  const origin = c.req.header('origin')
  if (!origin) return
  c.header('access-control-allow-origin', origin)
  c.header('access-control-allow-credentials', 'true')
  c.header('access-control-expose-headers', 'etag, need-change')
  c.header('access-control-allow-headers', requestHeaders)
  c.header('access-control-allow-methods', 'GET, POST, PUT, DELETE, OPTIONS')
  c.header('vary', 'origin')
}

type Field = string | File | Field[]
const noted = (field: Field): unknown => {
  if (Array.isArray(field)) return field.map(noted)
  return typeof field === 'string' ? field : { name: field.name, size: field.size }
}

async function bodyOf(c: Context): Promise<unknown> {
  const request = c.req
  await request.bytes() // read as bytes first, a body can be read again in every form
  const type = request.header('content-type') ?? ''
  if (type.includes('form')) {
    const fields = Object.entries(await formOf(c))
    return Object.fromEntries(fields.map(([name, field]) => [name, noted(field)]))
  }
  const text = await request.text()
  return type.includes('json') && text ? JSON.parse(text) : text
}

/** Ends the connection without an answer. Who asks without a server sees it by the header. */
function cut(c: Request) {
  const { outgoing } = (c.env ?? {}) as Partial<HttpBindings>
  outgoing?.destroy()
  return c.body(null, 503, { 'x-cut': 'true' })
}

/** Notes the request, and lets a test's rule delay or answer it. */
export const observed: MiddlewareHandler<Sandbox> = async (c, next) => {
  const { platform } = c.var
  const { method } = c.req
  const path = c.req.path.replace(/^\/(v1|sandbox)/, '')
  const search = new URL(c.req.url).search
  platform.origin = new URL(c.req.url).origin
  platform.received.push({ method, path: path + search, headers: c.req.header(), body: await bodyOf(c) })
  const rule = platform.ruleFor(method, path)
  if (rule?.delay) await wait(rule.delay)
  await rule?.until
  if (rule?.status === undefined) return next()
  if (rule.arrives) {
    await next()
    c.res = rule.status ? c.json(reply(null), rule.status as ContentfulStatusCode) : cut(c)
    return
  }
  if (rule.status === 0) return cut(c)
  if (rule.status === 204 || rule.status === 304) return c.body(null, rule.status)
  if (typeof rule.body === 'string') return c.html(rule.body, rule.status as ContentfulStatusCode)
  return c.json(rule.body ?? reply(null), rule.status as ContentfulStatusCode)
}
