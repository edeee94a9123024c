import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { SchoolLink } from '../records/link.ts'
import { caller, fieldsOf, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'

function editor(c: Request) {
  const person = caller(c)
  return person.can['manage-links'] ? person : refuse(403, 'Links ändert die Schulverwaltung.')
}

async function written(c: Request) {
  const fields = await fieldsOf(c)
  const [name, description, link, color] = ['name', 'description', 'link', 'color'].map((field) => text(fields[field]))
  if (name!.length < 5 || !description) refuse(422, 'Name oder Beschreibung sind zu kurz.')
  if (!/^https?:\/\//.test(link!)) refuse(422, 'Das ist keine Internetadresse.')
  const filters = Array.isArray(fields['filters']) ? fields['filters'].map(String) : []
  return { name, description, link, color, filters, order: Number(fields['order']) || 0 } as SchoolLink
}

const linkOf = (c: Request) => {
  const { school_id } = editor(c)
  const link = c.var.platform.links.find(({ uuid }) => uuid === c.req.param('link'))
  return link?.school_id === school_id ? link : refuse(404, 'Diesen Link gibt es nicht.')
}

export const links = new Hono<Sandbox>()
  .post('/links', async (c) => {
    const { school_id } = editor(c)
    const link = { ...(await written(c)), uuid: randomUUID(), school_id, partner_uuid: null, clicks: 0 }
    c.var.platform.links.push(link)
    return c.json(reply(link))
  })
  .put('/links/:link', async (c) => c.json(reply(Object.assign(linkOf(c), await written(c)))))
  .delete('/links/:link', (c) => {
    const link = linkOf(c)
    c.var.platform.links = c.var.platform.links.filter((other) => other !== link)
    return c.json(reply(null))
  })
