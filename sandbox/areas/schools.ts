/*
 * Finds schools, keeps track of leads and turns a lead into a school on the platform. Activation
 * creates the school, invites its first administrator by mail and then removes the lead. The
 * invited person waits with a code until registration completes the account. Listings search
 * schools and leads together, and routes for a single lead first ask activatedOf whether the uuid
 * already belongs to a school.
 */
import { Hono } from 'hono'
import { activationFields, leadRecord, leadsOf } from '../records/lead.ts'
import type { Platform } from '../platform.ts'
import { newCode } from '../records/channel.ts'
import { ADMINISTERS } from '../school/people.ts'
import { createPerson, displayname } from '../records/person.ts'
import { createSchool, newSchoolProperties, publicSchoolRecord, SCHOOL_TYPES, type School } from '../records/school.ts'
import { OWN_PLANNER } from '../records/timetable-source.ts'
import { caller, fieldsOf, one, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'

const leadOf = (c: Request) => one(c, leadsOf(c.var.platform).leads, 'lead', 'Diese Schule kennen wir nicht.')

const postalCodes: Record<string, string> = { Berlin: '10115', Gießen: '35390', Kassel: '34117', Marburg: '35037' }
/**
 * The text searched joins name, city and postal code, so both "marburg" and "35037" find a school
 * in Marburg. An empty keyword is contained in every text and therefore finds everything.
 */
const isWanted = ({ name, city }: { name: string; city: string }, keyword = '') =>
  `${name} ${city} ${postalCodes[city]}`.toLowerCase().includes(keyword.toLowerCase())

/**
 * Used as a statement: it either lets the request go on or ends it with the refusal.
 */
const demandSales = (c: Request) =>
  caller(c).can['manage-kivo-sales'] || refuse(403, 'Das darf nur, wer im Team von Kivo für den Vertrieb arbeitet.')

/** The sales records keep a school that is on the platform by now. */
const activatedOf = (c: Request) => c.var.platform.schools.find(({ uuid }) => uuid === c.req.param('lead'))

/** The first person of a new school sets it up. */
function inviteAdministrator(platform: Platform, { id: school_id, slink }: School): void {
  // Two codes are joined and put in lower case, because registration also lowers what is typed
  // before comparing. Without that the code would not be found.
  const code = newCode().toLowerCase() + newCode().toLowerCase()
  const email = `leitung@${slink}.example`
  // The PENDING state together with the code and the school is what registration looks for.
  // Username and password stay empty until then.
  const waits = { state: 'PENDING', code, email, username: '', password: '', school_id } as const
  const details = { type: 'TEACHER', role: 'Schulverwaltung', sex: 'f', can: ADMINISTERS } as const
  platform.people.push(createPerson(platform.nextId(), 'Ute Sander', { ...details, ...waits }))
  const link = `${platform.origin}/${slink}/register/activate/${code}`
  // The mail is put in the platform's list and carries both the bare code and the link that
  // contains it.
  platform.mails.push({ to: email, subject: 'Willkommen bei Kivo', code, link })
}

/**
 * Fields without which a lead is not activated. An empty string counts as missing.
 */
const needed = ['contact_person_id', 'school_contact_id', 'school_type', 'plz', 'locale', 'app_branding']

export default new Hono<Sandbox>()
  .get('/find-schools', (c) => {
    const { schools, origin } = c.var.platform
    const { slink, keyword } = c.req.query()
    // A slink, even an empty one, asks for exactly one school and gets null if there is none. Only
    // without it does the keyword search run.
    if (slink !== undefined) {
      const school = schools.find((candidate) => candidate.slink === slink.toLowerCase())
      return c.json(reply(school ? publicSchoolRecord(school, origin) : null))
    }
    const found = schools.filter((school) => isWanted(school, keyword))
    return c.json(reply(found.map((school) => publicSchoolRecord(school, origin))))
  })
  .get('/leads', (c) => {
    const { schools, origin } = c.var.platform
    // Schools come before leads, and both kinds of record pass through the same search.
    const found = [
      ...schools.map((school) => publicSchoolRecord(school, origin)),
      ...leadsOf(c.var.platform).leads.map((lead) => leadRecord(lead)),
    ]
    return c.json(reply(found.filter((school) => isWanted(school, c.req.query('search')))))
  })
  .get('/leads/:lead', (c) => {
    // Has to come before leadOf, which refuses when the uuid is not that of a lead.
    const school = activatedOf(c)
    if (school) return c.json(reply(publicSchoolRecord(school, c.var.platform.origin)))
    return c.json(reply(leadRecord(leadOf(c), c.var.platform.personBehind(c.req.header('authorization')))))
  })
  .get('/leads/:lead/fetch', (c) => {
    demandSales(c)
    const staff = c.var.platform.people.filter(({ can }) => can['manage-kivo'])
    return c.json(reply(activationFields(activatedOf(c) ?? leadOf(c), staff)))
  })
  .post('/leads/:lead/activate', async (c) => {
    demandSales(c)
    if (activatedOf(c)) refuse(422, 'Diese Schule ist schon aktiviert.')
    const lead = leadOf(c)
    const fields = await fieldsOf(c)
    // All checks are done before the school is created, so a refused activation leaves the lead as
    // it was.
    if (needed.some((name) => !fields[name])) refuse(422, 'Für die Aktivierung fehlen noch Angaben.')
    const { platform } = c.var
    const name = text(fields['name']) || lead.name
    // Each run of characters other than a to z, digits and umlauts included, becomes one hyphen:
    // "Neue Schule Kassel" gives "neue-schule-kassel".
    const slink = name.toLowerCase().replace(/[^a-z]+/g, '-')
    // An unknown type does not stop the activation but falls back to the second entry of
    // SCHOOL_TYPES.
    const type = SCHOOL_TYPES.find(({ key }) => key === text(fields['school_type'])) ?? SCHOOL_TYPES[1]!
    const school = createSchool(platform.nextId(), slink, name, lead.city, {
      type,
      app_branding: text(fields['app_branding']),
      state: 'ONBOARDING',
      properties: newSchoolProperties(),
      provider: text(fields['timetable_provider']) || OWN_PLANNER,
    })
    platform.schools.push(school)
    inviteAdministrator(c.var.platform, school)
    const known = leadsOf(platform)
    // Once the school is stored the lead has to go, or the search would list both.
    known.leads = known.leads.filter((other) => other !== lead)
    return c.json(reply(publicSchoolRecord(school, platform.origin), [], [`${name} ist aktiviert.`]))
  })
  .put('/leads/manual-sync', (c) => {
    demandSales(c)
    return c.json(reply(null))
  })
  .post('/leads/:lead/visited', async (c) => {
    const lead = leadOf(c)
    const type = text((await fieldsOf(c))['type']).toLowerCase()
    // Types are compared in lower case, so "Teacher" raises visited_teacher_count. Anything
    // unknown or missing raises visited_other_count.
    const kind = (['teacher', 'student', 'parent'] as const).find((known) => known === type)
    lead[`visited_${kind ?? 'other'}_count`]++
    return c.json(reply(null))
  })
  .post('/applications/apply', async (c) => {
    if (!text((await fieldsOf(c))['email']).includes('@')) refuse(422, 'Das ist keine gültige E-Mail-Adresse.')
    return c.json(reply(null))
  })
  .get('/schools/:school/kivo-partners', (c) => {
    const school = c.var.platform.schools.find(({ uuid }) => uuid === c.req.param('school'))
    // An unknown school leaves the id undefined, which matches nobody, so the answer is an empty
    // list and not a refusal. People who also have manage-kivo are left out.
    const partners = c.var.platform.people.filter(
      ({ school_id, can }) => school_id === school?.id && can['manage-users'] && !can['manage-kivo'],
    )
    return c.json(
      reply(
        partners.map((partner) => ({
          id: partner.id,
          userId: partner.id,
          meta: { displayname: displayname(partner) },
        })),
      ),
    )
  })
