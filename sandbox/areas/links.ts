/*
 * Manages the links that a school shows its people, and the partner offers it can add to them.
 * Both kinds share one list: a link from an offer carries its partner_uuid, a link of the school's
 * own has null there. Taking an offer also notes who did it and when in a second map, installed,
 * so adding and removing have to change both together. Changes first pass editor, which refuses
 * callers without the needed right.
 */
import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { Platform } from '../platform.ts'
import type { SchoolLink } from '../records/link.ts'
import { displayname, type Person } from '../records/person.ts'
import {
  caller,
  fieldsOf,
  isUnchanged,
  matches,
  one,
  page,
  refuse,
  reply,
  text,
  type Request,
  type Sandbox,
} from '../requests.ts'
import { OFFERS, type Offer } from '../school/offers.ts'
import { state } from '../state.ts'
import { now } from '../times.ts'

/**
 * Builds a link for the sample data, all of it for school 3. The number serves as the order and as
 * the last digit of the uuid, so it has to stay a single digit and differ from link to link.
 */
const link = (
  number: number,
  name: string,
  description: string,
  color: string,
  address: string,
  filters: string[] = [],
): SchoolLink => ({
  uuid: `00000000-0000-4000-8a00-00000000000${number}`,
  school_id: 3,
  partner_uuid: null,
  name,
  description,
  link: `https://${address}`,
  color,
  filters,
  order: number,
  clicks: 0,
})

/** What schools offer under "More", and the offers of partners that they have taken. */
export const linksOf = state(() => ({
  links: [
    link(1, 'Speiseplan', 'Was es in der Mensa gibt', 'orange', 'mensa.goethe.example'),
    link(2, 'Schulbücherei', 'Bücher suchen und verlängern', 'teal', 'buecherei.goethe.example'),
    link(3, 'Materialien', 'Für den Unterricht, nach Fächern', 'indigo', 'material.goethe.example', ['TEACHER']),
  ],
  installed: new Map<string, { by: string; at: string }>(),
}))

/**
 * Returns the caller, so a route can check the right and learn the school in one step. Partner
 * offers need a right of their own.
 */
function editor(c: Request, right = 'manage-links') {
  const person = caller(c)
  return person.can[right] ? person : refuse(403, 'Links ändert die Schulverwaltung.')
}

/**
 * Checks the fields that a client may set. The result lacks uuid, school_id, partner_uuid and
 * clicks despite its type: a new link gets them from its route, and an edited one keeps its own,
 * because the result is only assigned over it.
 */
async function written(c: Request) {
  const fields = await fieldsOf(c)
  const [name, description, address, color] = ['name', 'description', 'link', 'color'].map((field) =>
    text(fields[field]),
  )
  if (name!.length < 5 || !description) refuse(422, 'Name oder Beschreibung sind zu kurz.')
  // Accepts only web addresses, which keeps out other schemes such as 'javascript:'.
  if (!/^https?:\/\//.test(address!)) refuse(422, 'Das ist keine Internetadresse.')
  // Anything but a list becomes an empty one, which shows the link to everybody at the school. A
  // missing order becomes 0.
  const filters = Array.isArray(fields['filters']) ? fields['filters'].map(String) : []
  return { name, description, link: address, color, filters, order: Number(fields['order']) || 0 } as SchoolLink
}

/**
 * Hands out the stored link itself, which editing and deleting depend on. A link of another school
 * counts as not found.
 */
const linkOf = (c: Request) => {
  const { school_id } = editor(c)
  const { links } = linksOf(c.var.platform)
  return one(c, links, 'link', 'Diesen Link gibt es nicht.', (found) => found.school_id === school_id)
}

/**
 * filter makes a new array, so sorting it leaves the stored list alone, while its entries are
 * still the stored links.
 */
const ofSchool = (platform: Platform, school_id: number) =>
  linksOf(platform)
    .links.filter((found) => found.school_id === school_id)
    .sort((first, second) => first.order - second.order)

/** The school of an address, for its own people. */
function ownSchool(c: Request) {
  const person = caller(c)
  const isOwn = ({ id }: { id: number }) => id === person.school_id || person.can['manage-kivo']
  return { person, school: one(c, c.var.platform.schools, 'school', 'Diese Schule gibt es nicht.', isOwn) }
}

/**
 * The key joins school and offer, so each school takes an offer on its own. The result is
 * undefined while it hasn't.
 */
const installation = (platform: Platform, { school_id }: Pick<Person, 'school_id'>, { uuid }: Offer) =>
  linksOf(platform).installed.get(`${school_id}.${uuid}`)

function offerRecord(platform: Platform, offer: Offer, person: Person) {
  const taken = installation(platform, person, offer)
  return {
    ...offer,
    created_at: '2025-09-01 09:00:00',
    updated_at: '2025-09-01 09:00:00',
    can: {},
    meta: {
      is_active: !!taken,
      activated_by: taken?.by ?? null,
      activated_at: taken?.at ?? null,
      visibility_subtitle: taken ? 'Für alle an der Schule sichtbar' : 'Noch nicht hinzugefügt',
    },
  }
}

export default new Hono<Sandbox>()
  .get('/schools/:school/links', (c) => {
    const { person, school } = ownSchool(c)
    // A link without filters is for everybody. Those who manage links see all of them, as they
    // couldn't edit a hidden one otherwise.
    const links = ofSchool(c.var.platform, school.id).filter(
      ({ filters }) => !filters.length || filters.includes(person.type) || person.can['manage-links'],
    )
    const seen = links.map(({ uuid, name, order }) => `${uuid.slice(-4)}${name.length}${order}`).join('')
    return isUnchanged(c, `links.${seen}`) ?? c.json(reply(links))
  })
  .post('/links', async (c) => {
    const { school_id } = editor(c)
    // The spread comes first, so the uuid, the school and the counter set here can't be replaced
    // by written values. The school is the caller's.
    const added = { ...(await written(c)), uuid: randomUUID(), school_id, partner_uuid: null, clicks: 0 }
    linksOf(c.var.platform).links.push(added)
    return c.json(reply(added))
  })
  .put('/links/reorder', async (c) => {
    const { school_id } = editor(c)
    const sent = await fieldsOf(c)
    // This route expects a bare list of uuids as its body; anything else becomes an empty list and
    // is refused below.
    const uuids = Array.isArray(sent) ? sent.map(String) : []
    const own = ofSchool(c.var.platform, school_id)
    // Every link of the school has to be in the list, because indexOf would give -1 for a missing
    // one and move it to order 0, ahead of the rest.
    if (!uuids.length || own.some(({ uuid }) => !uuids.includes(uuid))) refuse(422, 'Es fehlen Links.')
    // Order starts at 1: sending the third, first and second link gives them 1, 2 and 3. The found
    // objects are the stored ones, so this is already saved.
    for (const found of own) found.order = uuids.indexOf(found.uuid) + 1
    return c.json(reply(ofSchool(c.var.platform, school_id)))
  })
  .put('/links/:link', async (c) => c.json(reply(Object.assign(linkOf(c), await written(c)))))
  .delete('/links/:link', (c) => {
    const gone = linkOf(c)
    const kept = linksOf(c.var.platform)
    // Compares by identity, which works because linkOf returned the object from this very list.
    kept.links = kept.links.filter((other) => other !== gone)
    return c.json(reply(null))
  })
  .get('/schools/:school/partners', (c) => {
    const { school } = ownSchool(c)
    return c.json(reply(ofSchool(c.var.platform, school.id).filter(({ partner_uuid }) => partner_uuid)))
  })
  .post('/schools/:school/partners/:partner', (c) => {
    const { platform } = c.var
    const { school } = ownSchool(c)
    const person = editor(c, 'manage-store-links')
    const offer = one(c, OFFERS, 'partner', 'Dieses Angebot gibt es nicht.')
    const kept = linksOf(platform)
    // Refusing a second time keeps the offer from getting two links in the list.
    if (installation(platform, person, offer)) refuse(422, 'Dieses Angebot haben Sie schon.')
    // The date is turned around for display: '2025-09-01 09:00:00' is cut to its first ten
    // characters and becomes '01.09.2025'.
    kept.installed.set(`${school.id}.${offer.uuid}`, {
      by: displayname(person),
      at: now().slice(0, 10).split('-').reverse().join('.'),
    })
    // Copies the texts of the offer into a normal link, so it is listed and sorted with the
    // school's own. The partner_uuid is what the removal below finds it by.
    kept.links.push({
      uuid: randomUUID(),
      school_id: school.id,
      partner_uuid: offer.uuid,
      name: offer.title,
      description: offer.link_description,
      link: offer.link_url,
      color: offer.link_color,
      filters: [],
      order: kept.links.length + 1,
      clicks: 0,
    })
    return c.json(reply(offerRecord(platform, offer, person), [], [`${offer.title} ist hinzugefügt.`]))
  })
  .delete('/schools/:school/partners/:partner', (c) => {
    const { platform } = c.var
    const { school } = ownSchool(c)
    // Called only for its refusal; the person isn't needed here.
    editor(c, 'manage-store-links')
    const offer = one(c, OFFERS, 'partner', 'Dieses Angebot gibt es nicht.')
    const kept = linksOf(platform)
    kept.installed.delete(`${school.id}.${offer.uuid}`)
    // Keeps every link that differs in school or in partner, so other schools that took the same
    // offer don't lose theirs.
    kept.links = kept.links.filter((found) => found.school_id !== school.id || found.partner_uuid !== offer.uuid)
    return c.json(reply(null))
  })
  .get('/kivo-plus', (c) => {
    const person = caller(c)
    // Searches the title and the company name of an offer. Whether the caller's school has taken
    // it is added only for the records of the page.
    const found = OFFERS.filter(({ title, company_name }) => matches(c, title, company_name))
    return page(c, found, (offer) => offerRecord(c.var.platform, offer, person))
  })
  .get('/kivo-plus/:partner', (c) => {
    const offer = one(c, OFFERS, 'partner', 'Dieses Angebot gibt es nicht.')
    return c.json(reply(offerRecord(c.var.platform, offer, caller(c))))
  })
