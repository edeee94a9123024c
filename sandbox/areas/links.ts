import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { SchoolLink } from '../records/link.ts'
import { caller, fieldsOf, one, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'

/** That schools offer under "More". */
const linksOf = state(() => ({ links: [] as SchoolLink[] }))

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
  const { links } = linksOf(c.var.platform)
  return one(c, links, 'link', 'Diesen Link gibt es nicht.', (link) => link.school_id === school_id)
}

export default new Hono<Sandbox>()
  .post('/links', async (c) => {
    const { school_id } = editor(c)
    const link = { ...(await written(c)), uuid: randomUUID(), school_id, partner_uuid: null, clicks: 0 }
    linksOf(c.var.platform).links.push(link)
    return c.json(reply(link))
  })
  .put('/links/:link', async (c) => c.json(reply(Object.assign(linkOf(c), await written(c)))))
  .delete('/links/:link', (c) => {
    const link = linkOf(c)
    const kept = linksOf(c.var.platform)
    kept.links = kept.links.filter((other) => other !== link)
    return c.json(reply(null))
  })
