import { Hono } from 'hono'
import { leadRecord } from '../records/lead.ts'
import { displayname } from '../records/person.ts'
import { publicSchoolRecord } from '../records/school.ts'
import { fieldsOf, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'

const leadOf = (c: Request) =>
  c.var.platform.leads.find(({ uuid }) => uuid === c.req.param('lead')) ?? refuse(404, 'Diese Schule kennen wir nicht.')

export const schools = new Hono<Sandbox>()
  .get('/find-schools', (c) => {
    const { schools, origin } = c.var.platform
    const { slink, keyword = '' } = c.req.query()
    if (slink !== undefined) {
      const school = schools.find((candidate) => candidate.slink === slink.toLowerCase())
      return c.json(reply(school ? publicSchoolRecord(school, origin) : null))
    }
    const found = schools.filter(({ name }) => name.toLowerCase().includes(keyword.toLowerCase()))
    return c.json(reply(found.map((school) => publicSchoolRecord(school, origin))))
  })
  .get('/leads', (c) => {
    const { schools, leads, origin } = c.var.platform
    const wanted = (c.req.query('search') ?? '').toLowerCase()
    const found = [...schools.map((school) => publicSchoolRecord(school, origin)), ...leads.map(leadRecord)]
    return c.json(reply(found.filter(({ name, city }) => `${name} ${city}`.toLowerCase().includes(wanted))))
  })
  .get('/leads/:lead', (c) => c.json(reply(leadRecord(leadOf(c)))))
  .post('/leads/:lead/visited', async (c) => {
    const lead = leadOf(c)
    const type = text((await fieldsOf(c))['type']).toLowerCase()
    const kind = (['admin', 'teacher', 'student', 'parent'] as const).find((known) => known === type)
    if (!kind) refuse(422, 'Wer sich für die Schule interessiert, ist unbekannt.')
    lead[`visited_${kind}_count`]++
    return c.json(reply(null))
  })
  .post('/applications/apply', async (c) => {
    if (!text((await fieldsOf(c))['email']).includes('@')) refuse(422, 'Bitte gib eine gültige E-Mail-Adresse an.')
    return c.json(reply(null))
  })
  .get('/schools/:school/kivo-partners', (c) => {
    const school = c.var.platform.schools.find(({ uuid }) => uuid === c.req.param('school'))
    const partners = c.var.platform.people.filter(
      ({ school_id, can }) => school_id === school?.id && can['manage-users'] && !can['manage-kivo'],
    )
    return c.json(reply(partners.map((partner) => ({ id: partner.id, meta: { displayname: displayname(partner) } }))))
  })
