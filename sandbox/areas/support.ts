import { Hono } from 'hono'
import { caller, fieldsOf, refuse, reply, text, type Sandbox } from '../requests.ts'

export const support = new Hono<Sandbox>().post('/services/support/feedback', async (c) => {
  const { content, label, email } = await fieldsOf(c)
  const from = c.req.query('no-email') ? caller(c).email : text(email)
  if (!/^\S+@\S+$/.test(from)) refuse(422, 'An diese E-Mail-Adresse können wir nicht antworten.')
  if (text(content).trim().length < 10) refuse(422, 'Bitte schreib uns etwas mehr.')
  c.var.platform.mails.push({ to: 'support@kivo.example', subject: `${text(label) || 'Feedback'} von ${from}` })
  return c.json(reply(null, [], ['Danke! Deine Nachricht ist bei uns angekommen.']))
})
