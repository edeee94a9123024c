/*
 * Serves a school's record, its settings, some statistics, its contact person and the upload of a
 * logo. Most routes get the school and the platform from administered, which also settles who may
 * ask; the plain record is looked up for the caller himself. Changes are written straight into the
 * school object, and the reply is built after that. Settings from both PUT routes pass through
 * change, which makes booleans of switches, and settingsOf makes strings of them again for the
 * reply.
 */
import { Hono } from 'hono'
import { administered } from '../access.ts'
import { storeFile } from '../records/file.ts'
import { finish } from '../records/onboarding.ts'
import { classbookRights, personRow } from '../records/person.ts'
import { SCHOOL_TYPES, schoolRecord, type School } from '../records/school.ts'
import { caller, fieldsOf, isFile, one, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { sourceOf } from '../records/timetable-source.ts'

/** A school with all that its administration needs, and with what the person who asks may do there. */
function extendedRecord(c: Request, access = {}) {
  // The access options go straight on to administered. Reading passes isForAll, while the PUT
  // route calls this with the default and so keeps the stricter check.
  const { platform, person, school } = administered(c, access)
  const record = schoolRecord(school, classbookRights(person))
  // A missing right becomes 0 instead of undefined, because JSON drops undefined and the key would
  // vanish from the reply.
  const isStaff = person.can['manage-kivo'] ?? 0
  const manages = person.can['manage-users'] ?? 0
  return {
    ...record,
    can: { ...record.can, update: manages },
    timetable: {
      ...record.timetable,
      provider: sourceOf(platform, school.id).provider,
      can: { 'manage-periods': manages, 'change-schoolyear': manages, 'manage-kivo': isStaff },
    },
  }
}

/**
 * With three people of whom two are ACTIVE this gives "2/3". Without people it gives an empty
 * string, not "0/0".
 */
const activated = (people: { state: string }[]) =>
  people.length ? `${people.filter(({ state }) => state === 'ACTIVE').length}/${people.length}` : ''

/** What somebody may change of a school, as far as he sent it. */
function changesFrom(fields: Record<string, unknown>): Partial<School> {
  // Only these names are copied from the request. An id or uuid in the body therefore never
  // reaches the Object.assign of the PUT route.
  const texts = ['name', 'name_alias', 'shortcut', 'url', 'locale', 'app_branding', 'city'] as const
  const sent = texts.filter((name) => typeof fields[name] === 'string')
  // The type may come as an object with a key or as a bare string. Object() turns a missing value
  // into an empty object, so reading the key does not throw. An unknown key finds no type, and the
  // school keeps the one it has.
  const key = text((Object(fields['type']) as Record<string, unknown>)['key']) || text(fields['type'])
  const type = SCHOOL_TYPES.find((known) => known.key === key)
  const changes = {
    ...Object.fromEntries(sent.map((name) => [name, text(fields[name]).trim()])),
    ...(type && { type }),
  }
  // Names are trimmed before this test, so a name of blanks is refused. A request without a name
  // passes, since that means no change.
  if ('name' in changes && !changes.name) refuse(422, 'Die Schule braucht einen Namen.')
  return changes
}

const settingsOf = ({ properties }: School) =>
  Object.fromEntries(Object.entries(properties).map(([name, value]) => [name, String(value)]))

/** The record of a school, and what it has switched on. */
export default new Hono<Sandbox>()
  .get('/schools/:school', (c) => {
    if (c.req.query('extended')) return c.json(reply(extendedRecord(c, { isForAll: true })))
    const person = caller(c)
    // People see the school they belong to; those with manage-kivo may ask for others too.
    const school = one(
      c,
      c.var.platform.schools,
      'school',
      'Diese Schule gibt es nicht.',
      ({ id }) => id === person.school_id || person.can['manage-kivo'],
    )
    return c.json(reply(schoolRecord(school)))
  })
  .put('/schools/:school', async (c) => {
    const { platform, school } = administered(c)
    const fields = await fieldsOf(c)
    // changesFrom runs before anything is assigned, so a refused name leaves the school as it was.
    Object.assign(school, changesFrom(fields))
    finish(platform, school.id, 'SCHOOL_UPDATED')
    const { properties } = fields
    // The first test is needed because typeof null is 'object' as well.
    if (properties && typeof properties === 'object') change(school, properties as Record<string, unknown>)
    return c.json(reply(extendedRecord(c), [], ['Die Angaben zur Schule sind gespeichert.']))
  })
  .get('/schools/:school/statistics', (c) => {
    const { platform, school } = administered(c, { isForAll: true })
    const own = platform.people.filter(({ school_id }) => school_id === school.id)
    const channels = platform.channels.filter(({ school_id }) => school_id === school.id)
    const ofKind = (kind: string) => own.filter(({ type }) => type === kind)
    // News count by the school of their author, files by the cloud of a channel of the school.
    // Files kept elsewhere are not in the number.
    return c.json(
      reply({
        teacher_activation_rate: activated(ofKind('TEACHER')),
        student_activation_rate: activated(ofKind('STUDENT')),
        parent_activation_rate: activated(ofKind('PARENT')),
        news: platform.news.filter(({ user_id }) => own.some(({ id }) => id === user_id)).length,
        // to count them all, all would have to be written
        messages: 5000 + 40 * channels.length,
        channels: channels.length,
        files: platform.files.filter(({ cloud_id }) => channels.some((channel) => channel.cloud_id === cloud_id))
          .length,
      }),
    )
  })
  .get('/schools/:school/contact-person', (c) => {
    const { platform, school } = administered(c)
    // The contact is the first person of school 1 without manage-kivo, whichever school asks. Only
    // the links below depend on the school, through its uuid.
    const contact = platform.people.find(({ school_id, can }) => school_id === 1 && !can['manage-kivo'])
    if (!contact) return c.json(reply(null))
    const link = `${platform.origin}/sandbox/booking?school=${school.uuid}`
    const { id, uuid, firstname, lastname, email } = contact
    const links = { hubspot_link: link, help_hubspot_link: `${link}&purpose=help` }
    return c.json(
      reply({
        id,
        userId: id,
        uuid,
        firstname,
        lastname,
        email,
        phone: '030 901820',
        ...links,
        meta: personRow(contact).meta,
      }),
    )
  })
  .get('/management/school-types', (c) => {
    caller(c)
    return c.json(reply(SCHOOL_TYPES))
  })
  .get('/management/schools/:school/properties', (c) =>
    c.json(reply({ properties: settingsOf(administered(c).school) })),
  )
  .put('/management/schools/:school/properties', async (c) => {
    const { school } = administered(c)
    change(school, await fieldsOf(c))
    return c.json(reply({ properties: settingsOf(school) }, [], ['Die Einstellung ist gespeichert.']))
  })
  .post('/management/schools/:school/logo', async (c) => {
    const { platform, person } = administered(c)
    const { logo } = await fieldsOf(c)
    if (!isFile(logo) || !logo.type.startsWith('image/')) refuse(422, 'Das Logo fehlt oder ist kein Bild.')
    await storeFile(platform, logo, { cloud_id: 0, user_id: person.id })
    return c.json(reply(null, [], ['Das Logo ist gespeichert.']))
  })

/** Switches arrive as true, "true", "1" and their like. */
function change(school: School, sent: Record<string, unknown>): void {
  // Settings are merged one by one, so those not sent keep their value. For example "1" becomes
  // true, "false" becomes false and "blue" stays text. Values that are neither text nor true or 1,
  // such as null or 2, become false. A menu_type is kept as text even when it reads "1".
  for (const [name, value] of Object.entries(sent))
    school.properties[name] =
      name === 'menu_type' || (typeof value === 'string' && !['true', 'false', '1', '0'].includes(value))
        ? text(value)
        : [true, 1, 'true', '1'].includes(value as string)
}
