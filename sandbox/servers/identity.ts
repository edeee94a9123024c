import { Hono } from 'hono'
import { html } from 'hono/html'
import { displayname, type Person } from '../records/person.ts'
import { refuse, type Request, type Sandbox } from '../requests.ts'
import { document, table } from '../document.ts'
import { state } from '../state.ts'

/** What it hands out for one sign-in, and to whom. */
export const identitiesOf = state(() => new Map<string, number>())

/** Where the provider sends the browser back to, with its answer. */
function returnAddress(c: Request, answer: Record<string, string>): string {
  const { redirect_uri = '', state } = c.req.query()
  if (!/^https?:/.test(redirect_uri) || !URL.canParse(redirect_uri)) refuse(400, 'redirect_uri fehlt.')
  const address = new URL(redirect_uri)
  for (const [name, value] of Object.entries({ ...answer, ...(state && { state }) }))
    address.searchParams.set(name, value)
  return address.href
}

/** An identity provider that knows the demo accounts and asks for no password. */
export default new Hono<Sandbox>()
  .basePath('/identity')
  .get('/login', (c) => {
    const choose = (person: Person) =>
      html`<a href="/sandbox/identity/chosen/${person.id}${new URL(c.req.url).search}">${displayname(person)}</a>`
    const refused = returnAddress(c, { error: 'access_denied' })
    const accounts = c.var.platform.people.filter(({ id }) => id < 20)
    return c.html(document('Schulkonto', html`${accounts.map(choose)}<a href="${refused}">Abbrechen</a>`))
  })
  .get('/chosen/:person', (c) => {
    const code = crypto.randomUUID()
    identitiesOf(c.var.platform).set(code, Number(c.req.param('person')))
    return c.redirect(returnAddress(c, { code }))
  })
  .get('/api/auth/:answer', (c) => c.html(document('Anmeldedienst', table(c.req.query()))))
