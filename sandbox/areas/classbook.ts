/*
 * Answers the requests about the class book: lessons with their topics and absence check, notices,
 * homework, lists of classes, courses and pupils, and a table for download. An address is first
 * resolved to an occurrence, which is a timetable lesson on one date, and topics and checks are
 * stored under the id of that occurrence. Whoever changes an entry, a notice or homework must
 * teach the lesson concerned. Notices and homework share the endpoints built by one function; an
 * edit adds a version, and the last version is the current one. Most records are built for the
 * caller, so the same address can answer differently for a teacher, a pupil and a parent.
 */
import { clock } from '../clock.ts'
import { Hono } from 'hono'
import type { Platform } from '../platform.ts'
import {
  belongsTo,
  classbookOf,
  entryRecord,
  isChecked,
  itemRecord,
  mayRead,
  pupilsOf,
  teaches,
  topicRecord,
  topicsOf,
  type Item,
  type Version,
} from '../records/classbook.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { schoolDays } from '../records/holiday.ts'
import { courseRecord, occurrence, occurrenceId, occurrenceOfEntry } from '../records/lesson.ts'
import { classbookRights, displayname, personRow, type Person } from '../records/person.ts'
import { CATEGORIES } from '../school/homework.ts'
import { endOf, type Course, type Lesson } from '../school/timetable.ts'
import {
  caller,
  fieldsOf,
  matches,
  numbers,
  one,
  page,
  refuse,
  reply,
  table,
  text,
  type Request,
  type Sandbox,
} from '../requests.ts'
import { day, DAY, later, now } from '../times.ts'

/**
 * Gives the listed names the same value, so grant(['a', 'b'], 0) is { a: 0, b: 0 }. Spread after
 * another record, such a result also switches rights off.
 */
const grant = (names: string[], value: 0 | 1 = 1) => Object.fromEntries(names.map((name) => [name, value]))
/**
 * Adds the prefix itself: granted('entries') is { 'view-entries': 1 }.
 */
const granted = (...names: string[]) => grant(names.map((name) => `view-${name}`))

/** What teachers may do with the pupils of a class or a course. */
const CHANGES = ['create-absences', 'create-absence-comment', 'export-notices', 'export-absences']

/** What somebody may look at in the class book of a course. */
function courseRights(course: Course, person: Person): Record<string, 0 | 1> {
  const all = { ...granted('entries', 'notices', 'homeworks', 'absences', 'members'), ...grant(CHANGES) }
  if (teaches({ course }, person)) return all
  // Later spreads win, so the four changes drop from 1 to 0 along with members and absences, while
  // entries, notices and homework stay visible. The refused rights remain in the record as 0
  // instead of being left out.
  return { ...all, ...grant(CHANGES, 0), 'view-members': 0, 'view-absences': 0 }
}

/** Only teachers look into the class book of others. */
function teacher(c: Request): Person {
  // refuse does not return, which is why it can stand where a Person is expected and why code
  // after such a check can rely on it.
  const person = caller(c)
  return person.type === 'TEACHER' ? person : refuse(403, 'Das Klassenbuch führen die Lehrkräfte.')
}

function courseEntity(platform: Platform, course: Course, person: Person) {
  const record = courseRecord(platform, course, person)
  // A course for several classes gets all their names, such as '5a, 5b', as one group. A class
  // without a record leaves an empty name instead of failing.
  const classes = course.grade_ids.map((id) => gradeRecord(platform, id)?.name ?? '').join(', ')
  return { ...record, meta: { ...record.meta, 'group-key': classes }, can: courseRights(course, person) }
}

function gradeEntity(platform: Platform, grade: number) {
  // The id must be that of an existing class, since a missing record is not handled here; entities
  // passes ids that come from gradesOf.
  const record = gradeRecord(platform, grade)!
  // Only active pupils count towards the number shown, so those who have left the state ACTIVE do
  // not appear in it.
  const pupils = platform.people.filter(({ type, state, grade_id }) => {
    return type === 'STUDENT' && state === 'ACTIVE' && grade_id === grade
  })
  return { ...record, meta: { ...record.meta, users_count: `${pupils.length} Schüler` } }
}

/** The classes, courses and pupils that a teacher finds in the class book. */
function entities(platform: Platform, kind: string, person: Person): { id: number; meta: { displayname: string } }[] {
  const isTeacher = person.type === 'TEACHER'
  const can = { ...granted('entries', 'notices', 'homeworks', 'absences'), ...grant(CHANGES) }
  // Refused before any list is built. The other two kinds are open to pupils and parents but are
  // narrowed to what concerns them.
  if (kind === 'grades' && !isTeacher) refuse(403, 'Ganze Klassen sehen nur die Lehrkräfte.')
  if (kind === 'grades')
    return gradesOf(platform, person.school_id).map(({ id }) => ({
      ...gradeEntity(platform, id),
      can: { ...can, 'export-entries-pdf': 1 as const },
    }))
  // Teachers find the courses they teach, others those they belong to; courseEntity then works out
  // the rights course by course.
  if (kind === 'courses')
    return platform.timetable.courses
      .filter((course) => (isTeacher ? teaches({ course }, person) : belongsTo(platform, person, { course })))
      .map((course) => courseEntity(platform, course, person))
  // A pupil is compared as the same object, a parent's children by id.
  const isOwn = (pupil: Person) => pupil === person || person.children.some(({ id }) => id === pupil.id)
  // Laid over the general rights further down. Teachers override nothing, pupils lose all four
  // changes, and parents lose three of them but keep 'create-absences'.
  const own = isTeacher ? {} : { ...grant(CHANGES, 0), 'create-absences': person.type === 'PARENT' ? 1 : 0 }
  const row = (shown: Person, group: string, rights: object) => {
    const record = personRow(shown)
    return { ...record, meta: { ...record.meta, 'group-key': group }, can: rights }
  }
  // Any kind other than 'grades' and 'courses' ends up here, so this branch serves 'users'. The
  // list stays within the caller's school.
  const pupils = platform.people
    .filter(({ type, state, school_id }) => type === 'STUDENT' && state === 'ACTIVE' && school_id === person.school_id)
    .filter((pupil) => isTeacher || isOwn(pupil))
    .map((pupil) =>
      row(pupil, gradeRecord(platform, pupil.grade_id)?.name ?? '', { ...can, 'view-statistics': 1, ...own }),
    )
  // what a teacher does himself
  const lessons = granted('entries', 'notices', 'homeworks')
  // The teacher's own row comes first and only if there is a shortcut_id. It carries just three
  // viewing rights, without absences or changes.
  return isTeacher && person.shortcut_id ? [row(person, 'Eigener Unterricht', lessons), ...pupils] : pupils
}

/** One course, also for pupils and parents, who see less of it. */
function courseOf(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  // A teacher may open any course, even one taught by others; courseRights then turns off the
  // changes for it. Everybody else has to belong to the course.
  const mayLook = (course: Course) => person.type === 'TEACHER' || belongsTo(platform, person, { course })
  const course = one(c, platform.timetable.courses, 'id', 'Das gibt es im Klassenbuch nicht.', mayLook)
  return c.json(reply(courseEntity(platform, course, person)))
}

function entryOf(c: Request) {
  const { platform } = c.var
  const { lesson, entry } = c.req.param() as { lesson?: string; entry?: string }
  // The address holds either the id of an occurrence or the number of an entry. Both lead to the
  // same pair of lesson and date, so the handlers need not know which one was used.
  const found = lesson ? occurrence(platform, lesson) : occurrenceOfEntry(platform, entry)
  return { ...(found ?? refuse(404, 'Diese Stunde steht nicht im Klassenbuch.')), platform, person: caller(c) }
}

/**
 * entryOf for the routes that write: it adds the demand that the caller teaches this lesson.
 */
function ownEntryOf(c: Request) {
  const found = entryOf(c)
  if (!teaches(found.lesson, found.person)) refuse(403, 'Das trägt ein, wer die Stunde gibt.')
  return found
}

/**
 * Without a kind every lesson passes, which lets one list serve the address with a filter and the
 * one without. A user matches as teacher of the course or through his class: a pupil of class 3
 * matches a course with grade_ids [3, 4]. Someone unknown or without a class is looked up as 0.
 */
const isOf = (platform: Platform, { course }: Lesson, kind: string | undefined, id: number) => {
  if (kind === 'grades') return course.grade_ids.includes(id)
  if (kind === 'courses') return course.id === id
  if (kind !== 'users') return true
  return course.teacher_ids.includes(id) || course.grade_ids.includes(platform.person(id)?.grade_id ?? 0)
}

/** A pupil's notices are those about him, his homework is that of his class. */
const isAbout = (platform: Platform, item: Item, kind: string | undefined, id: number) =>
  kind === 'users' && item.kind === 'notices' && platform.person(id)?.type === 'STUDENT'
    ? numbers(item.versions.at(-1)!.fields['users']).includes(id)
    : isOf(platform, occurrenceOfEntry(platform, item.entry_id)!.lesson, kind, id)

/** The lessons of a class, a course or a pupil up to now, the latest first. */
function listEntries(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  const { begins_at, ends_at, is_open } = c.req.query()
  // Only the first ten characters count, the date part of an ISO timestamp, so a time of day in
  // the query does not matter. Without a query the range runs from 14 days ago to today.
  const last = (ends_at ?? day(clock.today())).slice(0, 10)
  const first = (begins_at ?? later(-14 * DAY)).slice(0, 10)
  // The timetable is weekly, so the lessons are narrowed once here and only then spread over the
  // dates.
  const lessons = platform.timetable.lessons.filter(
    (lesson) =>
      isOf(platform, lesson, c.req.param('kind'), Number(c.req.param('id'))) &&
      (person.type === 'TEACHER' || belongsTo(platform, person, lesson)),
  )
  // Pairs each school day with the lessons of its weekday. A Monday lesson in a range with two
  // Mondays gives two entries. Weekdays must be counted as getDay does, with 0 for Sunday.
  const entries = [...schoolDays(first, last)].flatMap((date) =>
    lessons.filter(({ weekday }) => weekday === date.getDay()).map((lesson) => ({ lesson, date })),
  )
  // Open means that the lesson is over and lacks a topic or the absence check. With a topic but no
  // check it is still open; a lesson that is still running is not.
  const isOpen = ({ lesson, date }: (typeof entries)[number]) =>
    endOf(platform.timetable, lesson, date).getTime() < clock.time() &&
    !(topicsOf(platform, lesson, date).length && isChecked(platform, lesson, date))
  const wanted = is_open === '1' ? entries.filter(isOpen) : entries
  // Latest day first, but within a day the hours ascend: Tuesday 1, Tuesday 2, Monday 1. Lessons
  // of one day share the same date object, so their difference is 0 and the hour decides.
  wanted.sort((one, other) => other.date.getTime() - one.date.getTime() || one.lesson.hour - other.lesson.hour)
  // Without a page in the query the size is that of the whole list, so everything fits on one
  // page.
  const size = c.req.query('page') ? 10 : wanted.length
  return page(c, wanted, ({ lesson, date }) => entryRecord(platform, lesson, date, person), size, {
    is_open: person.type === 'TEACHER',
  })
}

const listEntities = (c: Request) => {
  const kind = c.req.param('kind')!
  const found = entities(c.var.platform, kind, caller(c)).filter(({ meta }) => matches(c, meta.displayname))
  // A missing, unreadable, zero or negative page counts as the first. Page 2 shows the positions
  // 10 to 19, while the totals cover everything the search found.
  const number = Math.max(1, Number(c.req.query('page')) || 1)
  const meta = { total_count: found.length, users_count: found.length }
  const shown = c.req.query('page') ? found.slice(number * 10 - 10, number * 10) : found
  return c.json(reply({ [kind]: shown, meta }))
}

/** What is sent of a notice or a homework. */
async function versionFrom(c: Request, kind: Item['kind'], person: Person): Promise<Version> {
  const { message, users, category_uuid, occurred_at, effort, expires_at, course_id } = await fieldsOf(c)
  if (!text(message).trim()) refuse(422, 'Der Text fehlt.')
  // The two kinds keep different fields. A notice without a time is dated now, and an effort that
  // is empty, zero or not a number becomes null.
  const fields =
    kind === 'notices'
      ? { users: numbers(users), category_uuid, occurred_at: occurred_at ?? now() }
      : { effort: Number(effort) || null, expires_at, course_id }
  // The message is stored as sent; trimming only serves the test for an empty text.
  return { user_id: person.id, updated_at: now(), message: text(message), fields }
}

const itemOf = (c: Request) => {
  const person = caller(c)
  const item = one(c, classbookOf(c.var.platform).items, 'item', 'Diesen Eintrag gibt es nicht.')
  // The way to the right leads from the item over its entry to the lesson. As editing, deleting
  // and the history all start here, the history too is kept to those who teach the lesson.
  const { lesson } = occurrenceOfEntry(c.var.platform, item.entry_id)!
  if (!teaches(lesson, person)) refuse(403, 'Das ändert, wer die Stunde gibt.')
  return { item, person, platform: c.var.platform }
}

/** The endpoints that notices and homework share. */
function items(kind: Item['kind'], dayOf: (version: Version) => string) {
  const list = (c: Request) => {
    const { platform } = c.var
    const person = caller(c)
    // Dates are compared as text, so the defaults leave both ends open: '' sorts before any date
    // and '9' after a year such as 2030.
    const { begins_at = '', ends_at = '9', with_deleted, notice_categories } = c.req.query()
    // Judges an item by its last version alone, so an edit to the date or category also changes
    // which lists it appears in. Deleted items stay stored and show up if with_deleted is set to
    // something other than '0'.
    const wanted = classbookOf(platform).items.filter((item) => {
      const last = item.versions.at(-1)!
      const when = dayOf(last)
      return (
        item.kind === kind &&
        (!notice_categories || notice_categories.split('|').includes(text(last.fields['category_uuid']))) &&
        when >= begins_at &&
        when <= ends_at &&
        (!item.deleted_at || (with_deleted && with_deleted !== '0')) &&
        mayRead(platform, item, person) &&
        isAbout(platform, item, c.req.param('kind'), Number(c.req.param('id')))
      )
    })
    // what is due next, or what was noted last
    const order = kind === 'homeworks' ? 1 : -1
    wanted.sort((one, other) => order * dayOf(one.versions.at(-1)!).localeCompare(dayOf(other.versions.at(-1)!)))
    return page(c, wanted, (item) => itemRecord(platform, item, person))
  }
  return new Hono<Sandbox>()
    .get('/', list)
    .get('/:kind{grades|courses|users}/:id', list)
    .post('/', async (c) => {
      const { platform } = c.var
      const person = teacher(c)
      const fields = await fieldsOf(c)
      // The number of the entry is accepted under either of two names, and entry_id goes first.
      const entry_id = Number(fields['entry_id'] ?? fields['source_entry_id'])
      const found = occurrenceOfEntry(platform, entry_id) ?? refuse(404, 'Diese Stunde gibt es nicht.')
      if (!teaches(found.lesson, person)) refuse(403, 'Das trägt ein, wer die Stunde gibt.')
      // An item starts with one version and versions are only added, so reading the last one
      // elsewhere can count on finding it.
      const versions = [await versionFrom(c, kind, person)]
      const item: Item = { id: platform.nextId(), kind, entry_id, deleted_at: null, versions }
      classbookOf(platform).items.push(item)
      return c.json(reply(itemRecord(platform, item, person)))
    })
    .put('/:item{[0-9]+}', async (c) => {
      const { item, person, platform } = itemOf(c)
      // The new version takes nothing over from the one before, so an edit has to send all its
      // fields. An empty text is refused before the push and leaves the item as it was.
      item.versions.push(await versionFrom(c, kind, person))
      return c.json(reply(itemRecord(platform, item, person)))
    })
    .delete('/:item{[0-9]+}', (c) => {
      const { item, person, platform } = itemOf(c)
      // Only marks the item; its versions stay, and the list can still show it with with_deleted.
      item.deleted_at = now()
      return c.json(reply(itemRecord(platform, item, person)))
    })
    .get('/:item{[0-9]+}/history', (c) => {
      const { item, person, platform } = itemOf(c)
      // map makes a new array, so reverse puts the latest first in the reply without turning round
      // the stored versions.
      return c.json(reply(item.versions.map((version) => itemRecord(platform, item, person, version)).reverse()))
    })
}

export default new Hono<Sandbox>()
  .get('/timetables/lessons/:lesson/classbook-entry', (c) => {
    const { platform, person, lesson, date } = entryOf(c)
    return c.json(reply(entryRecord(platform, lesson, date, person)))
  })
  .get('/classbooks/entries/:entry', (c) => {
    const { platform, person, lesson, date } = entryOf(c)
    return c.json(reply(entryRecord(platform, lesson, date, person)))
  })
  .put('/classbooks/entries/:entry', async (c) => {
    const { platform, person, lesson, date } = ownEntryOf(c)
    // Only a truthy value has an effect; without one the mark stays as it is and the reply shows
    // the current state.
    if ((await fieldsOf(c))['is_absence_checked']) classbookOf(platform).checked.add(occurrenceId(lesson, date))
    return c.json(reply(entryRecord(platform, lesson, date, person)))
  })
  .post('/classbooks/entries/:entry/topic', async (c) => {
    const { platform, person, lesson, date } = ownEntryOf(c)
    // The body is awaited before the stored versions are read. Between reading them and setting
    // the longer list nothing waits, so another request cannot add a topic that would then be
    // lost.
    const message = text((await fieldsOf(c))['message'])
    const versions = [
      ...topicsOf(platform, lesson, date),
      { user_id: person.id, updated_at: now(), message, fields: {} },
    ]
    classbookOf(platform).topics.set(occurrenceId(lesson, date), versions)
    return c.json(reply(entryRecord(platform, lesson, date, person)))
  })
  .get('/classbooks/entries/:entry/topic/history', (c) => {
    const { platform, lesson, date } = entryOf(c)
    // Numbers are given by age before the list is reversed, so three versions go out as 3, 2, 1
    // and keep their ids when a fourth is added. topicRecord gets one version at a time to
    // describe that one and not the latest.
    const versions = topicsOf(platform, lesson, date).map((version, index) => ({
      id: index + 1,
      updated_at: version.updated_at,
      ...topicRecord(platform, [version]),
    }))
    return c.json(reply(versions.reverse()))
  })
  .get('/classbooks/:classbook{[0-9]+}', (c) => {
    // The number in the address is only echoed; the rights depend on the caller alone.
    const can = classbookRights(caller(c))
    return c.json(reply({ id: Number(c.req.param('classbook')), can }))
  })
  .get('/classbooks/:classbook/entries', listEntries)
  .get('/classbooks/:classbook/entries/:kind/:id', listEntries)
  .get('/classbooks/:classbook/notices/categories', (c) => c.json(reply(CATEGORIES)))
  .get('/classbooks/:classbook/notices/users', (c) => {
    const found = occurrenceOfEntry(c.var.platform, c.req.query('entry_id'))
    const pupils = found
      ? pupilsOf(c.var.platform, found.lesson, found.date)
      : refuse(404, 'Diese Stunde gibt es nicht.')
    teacher(c)
    return page(
      c,
      pupils.filter((pupil) => matches(c, displayname(pupil))),
      personRow,
    )
  })
  .route(
    '/classbooks/:classbook/notices',
    items('notices', ({ fields }) => text(fields['occurred_at'])),
  )
  .route(
    '/classbooks/:classbook/homeworks',
    items('homeworks', ({ fields }) => text(fields['expires_at'])),
  )
  .get('/classbooks/:classbook/:kind{grades|courses|users}', listEntities)
  .get('/classbooks/:classbook/:kind{grades|courses|users}/', listEntities)
  .get('/classbooks/:classbook/courses/:id', courseOf)
  .get('/classbooks/:classbook/:kind{grades|users}/:id', (c) => {
    // Searches the caller's own list, so what is not listed for him cannot be opened either, and
    // the rights are the same in both places.
    const found = entities(c.var.platform, c.req.param('kind'), caller(c))
    return c.json(reply(one(c, found, 'id', 'Das gibt es im Klassenbuch nicht.')))
  })
  .post('/classbooks/:classbook/grades/:grade/entries/export/generate-download-link', (c) => {
    teacher(c)
    const { begins_at = '', ends_at = '' } = c.req.query()
    // The link carries the range in its query and nothing is stored for it; a missing bound
    // becomes an empty parameter.
    const range = new URLSearchParams({ begins_at, ends_at }).toString()
    return c.json(
      reply({ export_url: `${c.var.platform.origin}/v1/exports/classbook/${c.req.param('grade')}?${range}` }),
    )
  })
  .get('/exports/classbook/:grade', (c) => {
    const { platform } = c.var
    const { begins_at = '', ends_at = '' } = c.req.query()
    const lessons = platform.timetable.lessons.filter(({ course }) =>
      course.grade_ids.includes(Number(c.req.param('grade'))),
    )
    // One row for each lesson that takes place, with its latest topic. A lesson without a topic
    // keeps its row with an empty cell, so gaps remain visible.
    const rows = [...schoolDays(begins_at, ends_at)].flatMap((date) =>
      lessons
        .filter(({ weekday }) => weekday === date.getDay())
        .map((lesson) => [day(date), String(lesson.hour), topicsOf(platform, lesson, date).at(-1)?.message ?? '']),
    )
    return table(c, 'Klassenbuch.csv', [['Tag', 'Stunde', 'Thema'], ...rows])
  })
