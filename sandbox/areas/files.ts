import { Hono } from 'hono'
import { refuse, type Sandbox } from '../requests.ts'

export default new Hono<Sandbox>().get('/content/:key/:name', (c) => {
  const file =
    c.var.platform.files.find(({ key }) => key === c.req.param('key')) ?? refuse(404, 'Diese Datei gibt es nicht.')
  // what people sent is shown as what it is, and never as a page of the application
  c.header('x-content-type-options', 'nosniff')
  c.header('content-security-policy', 'sandbox')
  c.header('content-type', file.type)
  const purpose = c.req.query('download') === undefined ? 'inline' : 'attachment'
  c.header('content-disposition', `${purpose}; filename*=UTF-8''${encodeURIComponent(file.name)}`)
  return c.body(file.content)
})
