/*
 * Stores, lists and deletes the news templates of authors. The handlers share one list for a
 * platform, reached through templatesOf, and tell the owners apart by user_id.
 */
import { Hono } from 'hono'
import { caller, fieldsOf, matches, one, page, refuse, reply, text, type Sandbox } from '../requests.ts'
import { now } from '../times.ts'
import { state } from '../state.ts'

interface Template {
  uuid: string
  user_id: number
  title: string
  content: string
  updated_at: string
}

/** Texts that an author keeps for further news. */
const templatesOf = state(() => ({ templates: [] as Template[] }))

export default new Hono<Sandbox>()
  .get('/news-templates', (c) => {
    const { id } = caller(c)
    const own = templatesOf(c.var.platform).templates.filter(
      ({ user_id, title }) => user_id === id && matches(c, title),
    )
    // filter made a new array, so turning it round to show the latest first leaves the stored
    // order alone.
    return page(c, own.reverse(), (template) => template)
  })
  .post('/news-templates', async (c) => {
    const fields = await fieldsOf(c)
    const title = text(fields['title']).trim()
    const content = text(fields['content']).trim()
    if (!title || !content) refuse(422, 'Eine Vorlage braucht Titel und Text.')
    const template = { uuid: crypto.randomUUID(), user_id: caller(c).id, title, content, updated_at: now() }
    templatesOf(c.var.platform).templates.push(template)
    return c.json(reply(template))
  })
  .delete('/news-templates/:template', (c) => {
    const kept = templatesOf(c.var.platform)
    const { id } = caller(c)
    // The owner is part of the search, so somebody else's template is answered like one that does
    // not exist.
    const gone = one(c, kept.templates, 'template', 'Diese Vorlage gibt es nicht.', ({ user_id }) => user_id === id)
    // Assigned to the state object itself; a changed local list would be lost after the request.
    kept.templates = kept.templates.filter((template) => template !== gone)
    return c.json(reply(null))
  })
