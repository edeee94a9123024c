import { Hono } from 'hono'
import { caller, fieldsOf, refuse, reply, text, type Sandbox } from '../requests.ts'

export const support = new Hono<Sandbox>().post('/services/support/feedback', async (c) => {
  const { content, label } = await fieldsOf(c)
  if (!text(content).trim()) refuse(422, 'Bitte schreib etwas.')
  const { email } = caller(c)
  c.var.platform.mails.push({ to: 'support@kivo.example', subject: `${text(label) || 'Feedback'} von ${email}` })
  return c.json(reply(null))
})
