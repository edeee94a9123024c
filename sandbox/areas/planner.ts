/*
 * Keeps draft timetables for schools and turns one of them into the published timetable. planner
 * checks the caller and finds the school's drafts, copying the first from what is published;
 * opened adds the draft that the version-uuid header names. Pushing and popping change only the
 * loose rows of that draft. publish then converts the rows into typed records and swaps them for
 * the school's part of platform.timetable, leaving other schools alone.
 */
import { Hono } from 'hono'
import { clock } from '../clock.ts'
import type { Platform } from '../platform.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { holidayRecord, holidaysOf } from '../records/holiday.ts'
import { courseRecord, periodRecord, roomRecord, subjectRecord, teacherRecord } from '../records/lesson.ts'
import { finish } from '../records/onboarding.ts'
import { createPerson, type Person } from '../records/person.ts'
import { schoolYearStart } from '../records/school.ts'
import { caller, fieldsOf, objects, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { furnish } from '../school/large.ts'
import type { Course, Period } from '../school/timetable.ts'
import { state } from '../state.ts'
import { day } from '../times.ts'

/**
 * Ids from the platform are numbers, while those the planner makes up can be text, so rows are
 * compared by String(id).
 */
type Row = Record<string, unknown> & { id: number | string }
/**
 * The only kinds of row that push accepts, and the keys that the current draft is answered with,
 * even where it has no rows.
 */
const ENTITIES = [
  ...['subjects', 'bookables', 'teachers', 'grades', 'times', 'courses'],
  ...['lessons', 'holidays', 'patterns', 'absences', 'timetable_meta'],
]
type Data = Record<string, Row[]>

/** A plan that nobody sees before it is published. */
interface Version {
  id: string
  name: string
  school_id: number
  data: Data
}

/**
 * One list holds the drafts of all schools, so whoever reads it has to filter by school_id.
 */
export const versionsOf = state(() => ({ versions: [] as Version[] }))

/** What a school adds elsewhere, each of its plans has too. */
export function addToPlans(platform: Platform, school_id: number, entity: 'grades' | 'teachers', rows: Row[]): void {
  // Appends without looking for duplicates. A school without drafts needs nothing here, as its
  // first one is copied from the published state.
  for (const version of versionsOf(platform).versions)
    if (version.school_id === school_id) version.data[entity] = [...(version.data[entity] ?? []), ...rows]
}

/** From 21 June on people plan the next school year. */
const yearName = () => {
  const today = day(clock.today())
  // Compares month and day as text: 2025-06-20 is not past "06-20" and gives "2024 / 2025", while
  // 2025-06-21 gives "2025 / 2026".
  const start = Number(today.slice(0, 4)) - (today.slice(5) > '06-20' ? 0 : 1)
  return `${start} / ${start + 1}`
}

/** The published timetable of a school as the planner has it. */
function published(platform: Platform, school_id: number, editor: Person): Data {
  const { timetable, people } = platform
  const own = <Item extends { school_id: number }>(items: Item[]) =>
    items.filter((item) => item.school_id === school_id)
  // A lesson is assigned to a school through its course.
  const lessons = timetable.lessons.filter(({ course }) => course.school_id === school_id)
  return {
    subjects: own(timetable.subjects).map((subject) => subjectRecord(subject)),
    bookables: own(timetable.rooms).map(roomRecord),
    teachers: own(people)
      .filter(({ type, state: current }) => type === 'TEACHER' && current === 'ACTIVE')
      .map(teacherRecord),
    grades: gradesOf(platform, school_id).map(({ id }) => gradeRecord(platform, id)!),
    times: own(timetable.periods).map(periodRecord),
    courses: own(timetable.courses).map((course) => {
      // The nested subject is taken out; publish finds the subject of a course through subject_id.
      const { subject: _, ...record } = courseRecord(platform, course, editor)
      return record
    }),
    lessons: lessons.map(({ id, course, weekday, hour }) => {
      // A lesson knows only its hour, so the matching LESSON period of the school supplies the
      // times. Without one, time_id is null, and publish falls back on the hour itself.
      const period = own(timetable.periods).find((candidate) => candidate.hour === hour && candidate.type === 'LESSON')
      const time = period && periodRecord(period)
      // The timetable keeps teachers, grades and room at the course, whereas the planner wants
      // them at each lesson, so they are copied from the course into pivots here.
      return {
        id,
        course_id: course.id,
        day: weekday,
        hour,
        time_id: period?.id ?? null,
        time_begins_at: time?.begins_at,
        time_ends_at: time?.ends_at,
        dates: null,
        kind: null,
        teachers_pivot: course.teacher_ids.map((teacher_id) => ({ teacher_id, lesson_id: id })),
        grades_pivot: course.grade_ids.map((grade_id) => ({ grade_id, lesson_id: id })),
        bookables_pivot: course.room_id ? [{ bookable_id: course.room_id, lesson_id: id }] : [],
      }
    }),
    holidays: holidaysOf(platform).map(holidayRecord),
    patterns: [],
    absences: [],
  }
}

const meta = (id: string, school_id: number, name: string): Row => {
  // The name "2025 / 2026" gives 2025-08-01 to 2026-07-15. A name that does not begin with a year
  // gives NaN and falls back on the current school year.
  const start = Number(name.slice(0, 4)) || schoolYearStart()
  const dates = { begins_at: `${start}-08-01`, ends_at: `${start + 1}-07-15` }
  return { id, school_id, name, ...dates, calendar_view: false, days_to_show: 5 }
}

/** Whose plan it is: the header names the school, by its number. */
function planner(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  // A missing or unreadable header gives NaN, which falls back on the caller's own school.
  const school_id = Number(c.req.header('school')) || person.school_id
  // The planner permission counts for the caller's own school only; for another one it takes
  // manage-kivo.
  const mayPlan = person.can['view-timetable-planner'] && person.school_id === school_id
  if (!mayPlan && !person.can['manage-kivo']) refuse(403, 'Den Stundenplan plant die Schulverwaltung.')
  furnish(platform, school_id)
  const { versions } = versionsOf(platform)
  const own = versions.filter((version) => version.school_id === school_id)
  if (own.length) return { platform, person, school_id, versions, own }
  // Derived from the school's number: school 42 gets the id ending in 000000000042.
  const id = `00000000-0000-4000-8c00-${String(school_id).padStart(12, '0')}`
  // The meta row repeats id and name of the draft, so both have to be made from the same values.
  const data = { ...published(platform, school_id, person), timetable_meta: [meta(id, school_id, yearName())] }
  const first: Version = { id, name: yearName(), school_id, data }
  versions.push(first)
  // own was filtered before the push, so the new draft is handed over explicitly.
  return { platform, person, school_id, versions, own: [first] }
}

function opened(c: Request) {
  const found = planner(c)
  // Searches the school's own drafts only, so the id of another school's draft ends in the 404
  // too.
  const version = found.own.find(({ id }) => id === c.req.header('version-uuid'))
  return { ...found, version: version ?? refuse(404, 'Dieses Projekt gibt es nicht mehr.') }
}

/** Records come back as they went out; what they refer to has to be there. */
async function push(c: Request) {
  const { version } = opened(c)
  const entity = c.req.param('entity')!
  const row = (await fieldsOf(c)) as Row
  if (!ENTITIES.includes(entity)) refuse(404, 'Das gibt es im Planer nicht.')
  if (!row.id) refuse(422, 'Der Eintrag hat keinen Schlüssel.')
  // Creates the list inside the draft if it is missing, so the row pushed below really lands
  // there.
  const rows = (version.data[entity] ??= [])
  // A lesson needs its course in the draft already, so courses have to be pushed before their
  // lessons.
  if (entity === 'lessons' && !version.data['courses']?.some(({ id }) => String(id) === String(row['course_id'])))
    refuse(422, 'Den Kurs dieser Stunde gibt es nicht.')
  const place = rows.findIndex(({ id }) => String(id) === String(row.id))
  // An unknown id is added. A known one is merged, so fields that were not sent keep their values.
  if (place < 0) rows.push(row)
  else rows[place] = { ...rows[place], ...row }
  return c.json(reply(row))
}

/**
 * Gives the minute of the day in local time: "2024-01-01T07:45:00" becomes 7 * 60 + 45 = 465.
 * Numbers and strings of digits are read as seconds since 1970, and what is no date becomes 0.
 */
const minutes = (value: unknown) => {
  const date = new Date(typeof value === 'number' || /^\d+$/.test(String(value)) ? Number(value) * 1000 : String(value))
  return Number.isNaN(date.getTime()) ? 0 : date.getHours() * 60 + date.getMinutes()
}

/** Makes a plan the one that everybody sees. Records that the planner has named get numbers here. */
function publish(c: Request) {
  const { platform, school_id, version } = opened(c)
  const { timetable, people } = platform
  const { data } = version
  // Remembers the number given to each id during this publishing. "12" stays 12, while a made-up
  // id draws one from nextId the first time and gets the same again wherever a row refers to it;
  // without the map, courses and lessons would lose each other.
  const numbers = new Map<string, number>()
  const numberOf = (id: unknown) => {
    const key = String(id)
    const known = numbers.get(key) ?? (/^\d+$/.test(key) ? Number(key) : platform.nextId())
    numbers.set(key, known)
    return known
  }
  const rows = (entity: string) => data[entity] ?? []
  const name = (row: Row) => text(row['name']) || text(row['shortcut'])
  const linked = (value: unknown, key: string) => objects(value).map((pivot) => numberOf(pivot[key]))

  const year_id = platform.schools.find(({ id }) => id === school_id)!.active_year_id
  const grades = rows('grades').map((row) => ({
    id: numberOf(row.id),
    school_id,
    year_id,
    name: text(row['shortcut']) || name(row),
  }))
  // People who exist already stay as they are. Unknown teachers become PENDING accounts without a
  // login name or password.
  for (const row of rows('teachers')) {
    const id = numberOf(row.id)
    if (people.some((person) => person.id === id)) continue
    const names = { firstname: text(row['firstname']), lastname: text(row['lastname']) || text(row['shortcut']) }
    const account = { username: '', email: '', password: '', state: 'PENDING', school_id } as const
    people.push(createPerson(id, '', { type: 'TEACHER', role: 'Lehrkraft', sex: '', ...account, ...names }))
  }
  const subjects = rows('subjects').map((row) => ({
    id: numberOf(row.id),
    school_id,
    name: name(row),
    shortcut: text(row['shortcut']),
    color: text(row['color']) || 'blue',
  }))
  const rooms = rows('bookables').map((row) => ({ id: numberOf(row.id), school_id, name: name(row) }))
  // Turns the times back into minutes of the day; any type but BREAK counts as a lesson.
  const periods = rows('times').map((row): Period => ({
    id: numberOf(row.id),
    school_id,
    hour: Number(row['hour']) || 0,
    begins: minutes(row['begins_at']),
    ends: minutes(row['ends_at']),
    type: row['type'] === 'BREAK' ? 'BREAK' : 'LESSON',
  }))
  // Needs the subjects built above, since a course whose subject is not among them is left out,
  // and with it its lessons.
  const courses = rows('courses').flatMap((row): Course[] => {
    const subject = subjects.find(({ id }) => id === numberOf(row['subject_id']))
    if (!subject) return []
    // Read from the timetable still in force, so it has to happen before the swap below. It
    // carries over the choice, which is not taken from the row.
    const before = timetable.courses.find(({ id }) => id === numberOf(row.id))
    const grade_ids = linked(row['grades_pivot'], 'grade_id')
    const teacher_ids = linked(row['teachers_pivot'], 'teacher_id')
    return [
      {
        id: numberOf(row.id),
        school_id,
        subject,
        grade_ids,
        teacher_ids,
        room_id: before?.room_id ?? null,
        ...(before?.choice && { choice: before.choice }),
      },
    ]
  })
  const lessons = rows('lessons').flatMap((row) => {
    const course = courses.find(({ id }) => id === numberOf(row['course_id']))
    const period = periods.find(({ id }) => id === numberOf(row['time_id']))
    // The hour of the period counts before the one in the row. With neither, or without a course,
    // the lesson is dropped.
    const hour = period?.hour ?? Number(row['hour'])
    if (!course || !hour) return []
    // The timetable has the room at the course, so a course without one takes it from its first
    // lesson that names a room.
    course.room_id ??= linked(row['bookables_pivot'], 'bookable_id')[0] ?? null
    return [{ id: numberOf(row.id), course, weekday: Number(row['day']) || 1, hour }]
  })

  const others = <Item extends { school_id: number }>(items: Item[]) =>
    items.filter((item) => item.school_id !== school_id)
  // Replaces this school's grades for the active year only; its other years and other schools
  // stay.
  platform.grades = [
    ...platform.grades.filter((grade) => grade.school_id !== school_id || grade.year_id !== year_id),
    ...grades,
  ]
  // Swaps the lists on the same timetable object once all of them are complete. Lessons are told
  // apart by the school of their course.
  Object.assign(timetable, {
    subjects: [...others(timetable.subjects), ...subjects],
    rooms: [...others(timetable.rooms), ...rooms],
    periods: [...others(timetable.periods), ...periods],
    courses: [...others(timetable.courses), ...courses],
    lessons: [...timetable.lessons.filter(({ course }) => course.school_id !== school_id), ...lessons],
  })
  // The base counts as done only if the draft has both grades and teachers; the timetable step is
  // finished by each publishing.
  if (grades.length && rows('teachers').length) finish(platform, school_id, 'BASE_UPDATED')
  finish(platform, school_id, 'TIMETABLE_UPDATED')
  return c.json(reply(null, [], ['Der Stundenplan ist veröffentlicht.']))
}

/** Where schools plan that have no other program. */
export default new Hono<Sandbox>()
  .get('/timetables/editor/versions', (c) => c.json(reply(planner(c).own.map(({ id, name }) => ({ id, name })))))
  .post('/timetables/editor/versions', async (c) => {
    const { school_id, versions, own } = planner(c)
    const { id, name, copy_data_from_version } = await fieldsOf(c)
    if (!text(id) || !text(name)) refuse(422, 'Das Projekt braucht einen Namen.')
    if (own.some((version) => version.id === id)) refuse(422, 'Dieses Projekt gibt es schon.')
    const source = own.find((version) => version.id === copy_data_from_version)
    // A deep copy, so that editing the new draft leaves its source alone. Without a known source
    // the draft starts empty.
    const data = structuredClone(source?.data ?? {})
    // Replaces the copied meta row, which would otherwise still carry the id and name of the
    // source.
    data['timetable_meta'] = [meta(text(id), school_id, text(name))]
    versions.push({ id: text(id), name: text(name), school_id, data })
    return c.json(reply({ id, name }))
  })
  .get('/timetables/editor/current', (c) => {
    const { data } = opened(c).version
    // Follows pivots to the rows they mean: with teacher_id 7, the teacher whose id is 7 or "7" is
    // found. Pivots that lead nowhere are left out.
    const found = (entity: string, pivots: unknown, key: string) => {
      const ids = new Set(objects(pivots).map((pivot) => String(pivot[key])))
      return (data[entity] ?? []).filter(({ id }) => ids.has(String(id)))
    }
    const lessons = (data['lessons'] ?? []).map((row) => ({
      ...row,
      teachers: found('teachers', row['teachers_pivot'], 'teacher_id'),
      grades: found('grades', row['grades_pivot'], 'grade_id'),
      bookables: found('bookables', row['bookables_pivot'], 'bookable_id'),
    }))
    // lessons comes last to replace the plain rows with the expanded ones. The expansion exists in
    // the answer only; the draft keeps its pivots.
    return c.json(reply({ ...Object.fromEntries(ENTITIES.map((entity) => [entity, data[entity] ?? []])), lessons }))
  })
  .post('/timetables/editor/push/:entity', push)
  .post('/timetables/editor/pop/:entity', async (c) => {
    const { version } = opened(c)
    const entity = c.req.param('entity')
    const { id } = await fieldsOf(c)
    // An unknown id changes nothing. Rows that refer to the removed one stay in the draft, and
    // publish leaves out lessons whose course is gone.
    version.data[entity] = (version.data[entity] ?? []).filter((row) => String(row.id) !== String(id))
    return c.json(reply(null))
  })
  .post('/timetables/editor/publish', publish)
