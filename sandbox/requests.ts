import type { Context } from 'hono'
import { HTTPException } from 'hono/http-exception'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import type { Platform } from './platform.ts'
import type { Person } from './records/person.ts'
import { furnish } from './school/large.ts'
import { workbook } from './workbook.ts'

export interface Sandbox {
  Variables: { platform: Platform }
}
export type Request = Context<Sandbox>

/** The envelope of every answer. */
export const reply = (data: unknown, errors: string[] = [], success: string[] = []) => ({
  status: errors.length ? 'ERROR' : 'SUCCESS',
  data,
  meta: { errors, warnings: [] as string[], success },
  filters: {},
})

/** Ends the request with a failure, and says why. */
export function refuse(status: ContentfulStatusCode, message: string): never {
  throw new HTTPException(status, { message })
}

/** Answers when an endpoint fails. */
export function explain(error: Error, c: Context) {
  if (error instanceof SyntaxError) return c.json(reply(null, ['Die Anfrage enthält kein gültiges JSON.']), 400)
  if (error instanceof HTTPException) return c.json(reply(null, [error.message]), error.status)
  // a browser that stops its own upload has no use for an answer
  if ((error as NodeJS.ErrnoException).code !== 'ECONNRESET') console.error(error)
  return c.json(reply(null, [String(error)]), 500)
}

/** Who asks. Endpoints that want to know refuse strangers. */
export function caller(c: Request): Person {
  const person = c.var.platform.personBehind(c.req.header('authorization'))
  if (!person) refuse(401, 'Dafür ist eine Anmeldung nötig.')
  furnish(c.var.platform, person.school_id)
  return person
}

export const formOf = ({ req }: Context) =>
  req.parseBody({ all: true }).catch(() => refuse(400, 'Die Anfrage enthält kein gültiges Formular.'))

/** The fields of a form or a JSON object, whatever somebody sent. */
export async function fieldsOf(c: Request): Promise<Record<string, unknown>> {
  const type = c.req.header('content-type') ?? ''
  if (type.includes('form')) return formOf(c)
  const body: unknown = (await c.req.text()) ? await c.req.json() : {}
  return body && typeof body === 'object' ? (body as Record<string, unknown>) : {}
}

/** Unit tests run in a page whose files are others than Node's. */
export const isFile = (value: unknown): value is File =>
  typeof value === 'object' && value !== null && 'arrayBuffer' in value

export const text = (value: unknown) => (typeof value === 'string' ? value : '')
/** The objects of a list. What is none counts as empty. */
export const objects = (value: unknown) =>
  (Array.isArray(value) ? value : []).map((item) => Object(item) as Record<string, unknown>)
export const numbers = (value: unknown) => (Array.isArray(value) ? value.map(Number) : [])

interface Named {
  id?: number
  uuid?: string
}

/** The item that an address names by its id or uuid, `:news` for instance, unless somebody may not find it. */
export function one<Item extends Named>(
  c: Request,
  items: readonly Item[],
  parameter: string,
  missing: string,
  mayFind: (item: Item) => unknown = () => true,
): Item {
  const named = c.req.param(parameter)
  const item = items.find(({ id, uuid }) => named && (String(id) === named || uuid === named))
  return item && mayFind(item) ? item : refuse(404, missing)
}

const positive = (value: string | undefined) => Math.max(0, Math.trunc(Number(value))) || undefined

/** The wanted page of a list, and the filters it offers. Only its own items are turned into records. */
export function page<Item>(c: Request, items: Item[], record: (item: Item) => unknown, size = 10, filters = {}) {
  const total = items.length
  const current_page = positive(c.req.query('page')) ?? 1
  const per_page = Math.min(5000, positive(c.req.query('limit')) ?? size)
  const { meta, ...envelope } = reply(items.slice((current_page - 1) * per_page, current_page * per_page).map(record))
  const last_page = Math.max(1, Math.ceil(total / per_page))
  return c.json({ ...envelope, filters, meta: { ...meta, current_page, last_page, per_page, total } })
}

/** Whether a text holds what somebody looks for, whatever the case. */
export const matches = (c: Request, ...texts: string[]) => {
  const wanted = (c.req.query('search') ?? '').trim().toLowerCase()
  return texts.some((candidate) => candidate.toLowerCase().includes(wanted))
}

/** Whether somebody has the present state already, which needs no second answer then. */
export function isUnchanged(c: Request, state: string) {
  const etag = `"${state}"`
  c.header('etag', etag)
  return c.req.header('if-none-match') === etag ? c.body(null, 304) : undefined
}

/** A table as a file that a spreadsheet opens. No cell of it becomes a formula there. */
export function table(c: Request, name: string, rows: string[][]) {
  const cell = (value: string) => `"${value.replace(/^(?=[=+@-])/, "'").replaceAll('"', '""')}"`
  c.header('content-disposition', `attachment; filename="${name}"`)
  c.header('content-type', 'text/csv; charset=utf-8')
  return c.body(`\ufeff${rows.map((row) => row.map(cell).join(';')).join('\r\n')}`)
}

/** A table as an Excel file. */
export function sheet(c: Request, name: string, rows: string[][]) {
  c.header('content-disposition', `attachment; filename="${name}"`)
  c.header('content-type', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet')
  return c.body(workbook(rows))
}
