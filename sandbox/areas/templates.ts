import { Hono } from 'hono'
import { caller, fieldsOf, matches, page, refuse, reply, text, type Sandbox } from '../requests.ts'
import { now } from '../times.ts'

/** Texts that an author keeps for further news. */
export const templates = new Hono<Sandbox>()
  .get('/news-templates', (c) => {
    const { id } = caller(c)
    const own = c.var.platform.templates.filter(({ user_id, title }) => user_id === id && matches(c, title))
    return page(c, own.reverse(), (template) => template)
  })
  .post('/news-templates', async (c) => {
    const fields = await fieldsOf(c)
    const [title, content] = [text(fields['title']).trim(), text(fields['content']).trim()]
    if (!title || !content) refuse(422, 'Eine Vorlage braucht Titel und Text.')
    const template = { uuid: crypto.randomUUID(), user_id: caller(c).id, title, content, updated_at: now() }
    c.var.platform.templates.push(template)
    return c.json(reply(template))
  })
  .delete('/news-templates/:template', (c) => {
    const { platform } = c.var
    const { id } = caller(c)
    const isMeant = (template: { uuid: string; user_id: number }) =>
      template.uuid === c.req.param('template') && template.user_id === id
    if (!platform.templates.some(isMeant)) refuse(404, 'Diese Vorlage gibt es nicht.')
    platform.templates = platform.templates.filter((template) => !isMeant(template))
    return c.json(reply(null))
  })
