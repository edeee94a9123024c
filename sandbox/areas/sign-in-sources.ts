/*
 * Lets holders of manage-kivo set how a school signs in and from which source its accounts come.
 * Both settings are kept per platform in maps under the school's id: the driver as it was sent,
 * and the uuid of a source. Routes for one school go through managed, which adds the school to the
 * check of rights, and the others call staff directly. The sources themselves are a fixed list
 * that no route changes.
 */
import { Hono } from 'hono'
import { administered } from '../access.ts'
import { caller, fieldsOf, matches, one, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'
import { now } from '../times.ts'

/**
 * The values that a stored driver may have as its method.
 */
const METHODS = ['idm', 'ldap', 'iserv', 'oauth2', 'saml']

/**
 * The number fills the last place of the uuid, so it must be a single digit to keep the usual
 * length.
 */
const source = (number: number, school_name: string) => ({
  uuid: `00000000-0000-4000-8d00-00000000000${number}`,
  school_name,
  client_id: `kivo-${number}`,
  secret: `geheim-${number}`,
  host: `https://anmeldung-${number}.example`,
  password: `daten-${number}`,
  tenant_id: `t${number}`,
  updated_at: '2026-02-03 10:00:00',
})
const SOURCES = [source(1, 'Goethe-Schule Marburg'), source(2, 'Humboldt-Berufskolleg Kassel'), source(3, 'Kivo')]

/** How schools sign in, and from where their accounts come. */
const settingsOf = state(() => ({
  drivers: new Map<number, Record<string, unknown>>(),
  sources: new Map<number, string>(),
}))

/**
 * Returns nothing: callers rely on the refusal ending the request.
 */
function staff(c: Request) {
  if (!caller(c).can['manage-kivo']) refuse(403, 'Das darf nur das Team von Kivo.')
}

/**
 * The caller's right is checked before the school is looked up, so others get the same 403
 * whichever school they name.
 */
function managed(c: Request) {
  staff(c)
  const { platform, school } = administered(c)
  return { school, settings: settingsOf(platform) }
}

/**
 * The first route calls managed just for its checks, since the methods are the same for every
 * school.
 */
export default new Hono<Sandbox>()
  .get('/management/schools/:school/authdrivers/drivers', (c) => c.json(reply(managed(c) && METHODS)))
  .get('/management/schools/:school/authdrivers', (c) => {
    const { school, settings } = managed(c)
    // A school without a stored sign-in gets null, not a refusal.
    return c.json(reply(settings.drivers.get(school.id) ?? null))
  })
  .put('/management/schools/:school/authdrivers', async (c) => {
    const { school, settings } = managed(c)
    const driver = await fieldsOf(c)
    if (!METHODS.includes(text(driver['method']))) refuse(422, 'Diese Anmeldung kennen wir nicht.')
    if (!text(driver['uri'])) refuse(422, 'Der Host fehlt.')
    // The sent fields replace the earlier driver as a whole. Nothing is merged, so a field left
    // out is gone afterwards.
    settings.drivers.set(school.id, driver)
    return c.json(reply(driver, [], ['Die Anmeldung ist gespeichert.']))
  })
  .delete('/management/schools/:school/authdrivers', (c) => {
    const { school, settings } = managed(c)
    // Deleting a driver that does not exist does no harm, and the chosen source of the school
    // stays.
    settings.drivers.delete(school.id)
    return c.json(reply(null))
  })
  .post('/management/schools/:school/authdrivers/test', (c) => {
    const { school, settings } = managed(c)
    // The test uses the stored driver and not the body of the request, so the settings must be
    // saved first.
    const driver = settings.drivers.get(school.id) ?? refuse(422, 'Es ist noch keine Anmeldung gespeichert.')
    if (!/\.example\b/.test(text(driver['uri']))) refuse(422, 'Dieser Host antwortet nicht.')
    return c.json(reply(null, [], ['Die Verbindung steht.']))
  })
  .put('/management/schools/:school/source', async (c) => {
    const { school, settings } = managed(c)
    const wanted = text((await fieldsOf(c))['source_driver_uuid'])
    if (!SOURCES.some(({ uuid }) => uuid === wanted)) refuse(422, 'Diese Quelle gibt es nicht.')
    // Only the uuid is kept, so it has to be checked against the list before it is stored.
    settings.sources.set(school.id, wanted)
    return c.json(reply(null))
  })
  .get('/management/sources', (c) => {
    staff(c)
    const found = SOURCES.filter(({ school_name }) => matches(c, school_name))
    // The list gives just uuid and school name, and the other fields are sent only when a single
    // source is asked for.
    return c.json(reply(found.map(({ uuid, school_name }) => ({ uuid, school_name }))))
  })
  .get('/management/sources/:source', (c) => {
    staff(c)
    return c.json(reply(one(c, SOURCES, 'source', 'Diese Quelle gibt es nicht.')))
  })
  .post('/management/data-sync/teachers', async (c) => {
    staff(c)
    const { school_id } = await fieldsOf(c)
    // The number may arrive as text, and a missing one matches no school and is answered with 404.
    const school = c.var.platform.schools.find(({ id }) => id === Number(school_id))
    if (!school) refuse(404, 'Diese Schule gibt es nicht.')
    return c.json(reply({ synced_at: now() }, [], [`Die Lehrkräfte von ${school.name} sind abgeglichen.`]))
  })
