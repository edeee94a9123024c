/*
 * Signs schools in by a connection code and takes their timetable files. The login turns the code
 * into a token, by which later calls find their school in what `timetableFilesOf` keeps. An upload
 * stores its files on the school's source, hands that to `takeOver` and then leaves a pending
 * plan; reprocessing runs `takeOver` again on the source as it stands. Uploads also accept the
 * platform's own sign-in.
 */
import { Hono } from 'hono'
import { acrossOrigins, observed } from '../observed.ts'
import { finish } from '../records/onboarding.ts'
import { schoolYearsOf } from '../records/school.ts'
import { plansOf, uploadOf } from '../records/timetable-periods.ts'
import { sourceOf, takeOver, timetableFilesOf, type TimetableSource } from '../records/timetable-source.ts'
import { fieldsOf, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { now } from '../times.ts'

/** The school whose token somebody shows. The tokens of this service are no others'. */
function schoolBehind(c: Request, token = (c.req.header('authorization') ?? '').replace('Bearer ', '')) {
  const { tokens, sources } = timetableFilesOf(c.var.platform)
  // A token that was never handed out gives `undefined`, which matches no school, so the request
  // ends with 401.
  const source = sources.find(({ school_id }) => school_id === tokens.get(token))
  return source ?? refuse(401, 'Die Anmeldung am Stundenplan-Dienst gilt nicht mehr.')
}

/** Uploads come with the platform's own sign-in, of somebody who administers the school that he has signed in here. */
function schoolOfUploader(c: Request): TimetableSource {
  const { platform } = c.var
  const person = platform.personBehind(c.req.header('authorization'))
  if (!person) return schoolBehind(c)
  // Somebody with `manage-kivo` uploads for the school whose code he entered last; without such a
  // login, and for others, it is the person's own school. `manage-users` is needed either way.
  const school_id =
    (person.can['manage-kivo'] && timetableFilesOf(platform).signedIn.get(person.id)) || person.school_id
  return person.can['manage-users']
    ? sourceOf(platform, school_id)
    : refuse(403, 'Stundenpläne lädt die Schulverwaltung hoch.')
}

function process(c: Request) {
  takeOver(schoolBehind(c))
  return c.json(reply(null))
}

/** A new timetable waits until somebody says from when on it holds. */
function arrive(c: Request, { school_id }: TimetableSource, files: File[]): void {
  const { platform } = c.var
  const school = platform.schools.find(({ id }) => id === school_id)!
  const year = schoolYearsOf(school).find(({ id }) => id === school.active_year_id)!
  const name = files.map((file) => file.name).join(', ')
  const plans = plansOf(platform, year)
  // The same object stands in both places. A later upload replaces `pending`, while the earlier
  // group stays in the list.
  plans.pending = uploadOf(platform, name, now())
  plans.groups.push(plans.pending)
  finish(platform, school_id, 'TIMETABLE_UPDATED')
}

/** Takes the files of timetable programs. It belongs to the platform, but has an address and tokens of its own. */
export default new Hono<Sandbox>()
  .basePath('/timetable')
  .use(acrossOrigins, observed)
  .post('/auth/login', async (c) => {
    const { tokens, signedIn, sources } = timetableFilesOf(c.var.platform)
    // Typed codes may have spaces around them and small letters: ` ab12 ` finds `AB12`.
    const code = text((await fieldsOf(c))['code'])
      .trim()
      .toUpperCase()
    const source = sources.find((candidate) => candidate.code === code)
    if (!source) refuse(400, 'Diesen Verbindungscode gibt es nicht.')
    const token = crypto.randomUUID()
    tokens.set(token, source.school_id)
    const person = c.var.platform.personBehind(c.req.header('authorization'))
    // `schoolOfUploader` needs this when an upload comes with the platform's sign-in instead of
    // the token made here.
    if (person) signedIn.set(person.id, source.school_id)
    return c.json(reply({ token }))
  })
  .post('/upload/:program/:client', async (c) => {
    const source = schoolOfUploader(c)
    // A field can hold one value or several, hence `flat`. Names of fields don't matter; texts
    // drop out.
    const files = Object.values(await fieldsOf(c))
      .flat()
      .filter((field) => typeof field === 'object') as File[]
    if (!files.length) refuse(422, 'Es fehlt die Datei mit dem Stundenplan.')
    if (files.some(({ size }) => !size)) refuse(422, 'Die Datei ist leer.')
    // Comes after the checks, so a refused upload leaves the former files in place, and before
    // `takeOver`, which gets this source.
    Object.assign(source, { files, provider: c.req.param('program'), last_updated_at: now() })
    takeOver(source)
    arrive(c, source, files)
    return c.json(reply(null, [], ['Der Stundenplan ist übernommen.']))
  })
  .put('/upload/reset-hashes', (c) => {
    schoolBehind(c)
    return c.json(reply(null))
  })
  .put('/reprocess', process)
  .post('/timetables/external-school-sync', process)
  .get('/download/:timetable', (c) => {
    // The token comes in the query, so a plain link can download. It alone decides the school;
    // `:timetable` is not read.
    const { files } = schoolBehind(c, c.req.query('token') ?? '')
    const [file] = files
    if (!file) refuse(404, 'Diese Schule hat noch nichts hochgeladen.')
    c.header('content-disposition', `attachment; filename*=UTF-8''${encodeURIComponent(file.name)}`)
    return c.body(file.stream())
  })
