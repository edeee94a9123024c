/*
 * Builds a whole school from a developer's description and adds it to the platform's lists. The
 * steps depend on each other: the school must exist before its grades, because these are numbered
 * from its active year; people look up their grade by name; courses need the grades and the ids of
 * the teachers; events need somebody who owns them. Ids are drawn from the platform as things are
 * made, and the caller gets back the school's key data with users and their access tokens.
 */
import type {
  SchoolDescription,
  SeedEvent,
  SeedLesson,
  SeedTime,
  SeedUser,
  TimetableSeed,
} from '../../src/api/sampleSchool.ts'
import { chance } from '../chance.ts'
import type { Platform } from '../platform.ts'
import { BOYS, GIRLS, MEN, SURNAMES, WOMEN } from '../school/names.ts'
import { ADMINISTERS } from '../school/people.ts'
import { createPeriods, type Course, type Period } from '../school/timetable.ts'
import { local } from '../times.ts'
import { createPerson, displayname, type Person } from './person.ts'
import { createSchool, newSchoolProperties, SCHOOL_TYPES, type School } from './school.ts'

const words = { TEACHER: 'Lehrkraft', STUDENT: 'Schulkind', PARENT: 'Elternteil' }

/** Classes of another school year than the active one exist too, before it or after it. */
function addGrades(platform: Platform, school: School, { schoolyears = {}, grades = {} }: TimetableSeed): void {
  const years = Object.keys(schoolyears).sort()
  // Without an active year findIndex gives -1, and the first year counts as the active one.
  const active = Math.max(
    0,
    years.findIndex((key) => schoolyears[key]!.is_active),
  )
  // a school that has yet to change is in the first of its two years
  if (active < years.length - 1) school.active_year_id--
  // For school 57, createSchool sets the active year to 5702. With two years of which the first is
  // active, it has just become 5701, and a grade of the second year gets 5701 + 1 = 5702. If the
  // second is active it stays 5702, and a grade of the first gets 5701.
  for (const { shortcut, schoolyear_id } of Object.values(grades)) {
    const distance = schoolyear_id ? years.indexOf(schoolyear_id) - active : 0
    const year_id = school.active_year_id + distance
    platform.grades.push({ id: platform.nextId(), school_id: school.id, year_id, name: shortcut })
  }
}

interface Made {
  key: string
  person: Person
  /** as developers see it, who sign in with the token */
  user: object
}

/** Makes the people of a school, parents after their children. Who has no name gets one. */
function addPeople(
  platform: Platform,
  school: School,
  users: Record<string, SeedUser>,
  luck = chance(school.id),
): Made[] {
  // The children go through the same function first, so their ids exist when the parent is
  // created. They are handed the same luck, which goes on drawing instead of starting anew for
  // each family.
  return Object.entries(users).map(([key, seed]) => {
    const childs = addPeople(platform, school, seed.childs ?? {}, luck)
    const { type = 'TEACHER', departments = [], state = 'ACTIVE', code = null } = seed
    const sex = luck.below(2) ? 'f' : 'm'
    const names = type === 'STUDENT' ? { f: GIRLS, m: BOYS } : { f: WOMEN, m: MEN }
    // A default is drawn only if the name is missing, so adding a name to a description can change
    // the names drawn after it.
    const { firstname = luck.one(names[sex]), lastname = luck.one(SURNAMES) } = seed
    const id = platform.nextId()
    // The id keeps usernames apart when the same key occurs in several families or schools.
    const username = `${key.toLowerCase()}.${id}`
    // The name is left empty because firstname and lastname in the details override what
    // createPerson would split from it. The grade is the first of this school with the given name,
    // or null if there is none.
    const person = createPerson(id, '', {
      type,
      sex,
      firstname,
      lastname,
      username,
      state,
      code,
      role: words[type],
      school_id: school.id,
      locale: school.locale.toLowerCase(),
      email: `${username}@${school.slink}.example`,
      grade_id: platform.grades.find((grade) => grade.school_id === school.id && grade.name === seed.grade)?.id ?? null,
      children: childs.map((child) => ({ id: child.person.id, relation: 'OTHER' })),
      ...(departments.includes('ADMIN') && { role: 'Schulverwaltung', can: ADMINISTERS }),
    })
    platform.people.push(person)
    const user = {
      id,
      username,
      code: code ?? '',
      access_token: platform.signIns.token(person, crypto.randomUUID()),
      meta: { displayname: displayname(person) },
      childs: Object.fromEntries(childs.map((child) => [child.key, child.user])),
    }
    return { key, person, user }
  })
}

/** Minutes after midnight. */
function minuteOf(time: SeedTime): number {
  // A number counts seconds, so 27000 gives 450, which is 7:30. In a text only the part after the
  // last space counts: "2025-09-01 07:45" gives 465.
  if (typeof time === 'number') return time / 60
  const [hours = 0, minutes = 0] = time.split(' ').at(-1)!.split(':').map(Number)
  return hours * 60 + minutes
}

/**
 * A period named "-" is a break with hour 0. The default periods come in only when times is
 * absent; an empty list stays empty.
 */
const periodsOf = (platform: Platform, school_id: number, { times }: TimetableSeed): Period[] =>
  times?.map(({ name, begins_at, ends_at }) => ({
    id: platform.nextId(),
    school_id,
    hour: Number(name) || 0,
    begins: minuteOf(begins_at),
    ends: minuteOf(ends_at),
    type: name === '-' ? 'BREAK' : 'LESSON',
  })) ?? createPeriods(school_id, platform.nextId())

/** The week of a school, without what changes on single days. Who teaches has to be among its people. */
function addTimetable(platform: Platform, school_id: number, seed: TimetableSeed, teachers: Map<string, number>): void {
  const { timetable, grades } = platform
  const periods = periodsOf(platform, school_id, seed)
  timetable.periods.push(...periods)
  const named = (name: string) => ({ id: platform.nextId(), school_id, name })
  const subjects = new Map(
    Object.entries(seed.subjects ?? {}).map(([key, subject]) => [key, { ...subject, ...named(subject.name) }]),
  )
  const rooms = new Map(Object.keys(seed.bookables ?? {}).map((key) => [key, named(key)]))
  timetable.subjects.push(...subjects.values())
  timetable.rooms.push(...rooms.values())

  // Gives weekday and hour as one text, so that a Set can drop repetitions. With lessons from 480
  // and 530, one that begins on day 3 at 9:00, minute 540, falls into the second: "3 2". This
  // takes the last match, so periods have to be in order of time. Before the first lesson, the
  // hour is 1.
  const placeOf = ({ day, date, time_begins_at }: SeedLesson) => {
    const begun = periods.filter(({ type, begins }) => type === 'LESSON' && begins <= minuteOf(time_begins_at))
    return `${day ?? (date ? new Date(date).getDay() : 1)} ${begun.at(-1)?.hour ?? 1}`
  }
  for (const { subject = '', name = subject, color = 'blue', ...course } of Object.values(seed.courses ?? {})) {
    // Lessons with a kind are left out here, as they don't belong to the plain week.
    const weekly = Object.values(course.lessons).filter(({ kind }: SeedLesson) => !kind) as SeedLesson[]
    const teacher_ids = course.teachers.flatMap((key) => teachers.get(key) ?? [])
    // Shortcuts of unknown teachers have dropped out above; a course that is left without a
    // teacher or a weekly lesson isn't made.
    if (!weekly.length || !teacher_ids.length) continue
    // A subject that the seed doesn't list is made for this course alone and isn't added to
    // timetable.subjects. Of the bookables only the first becomes the room.
    const own: Course = {
      id: platform.nextId(),
      school_id,
      subject: subjects.get(subject) ?? { ...named(name), shortcut: name, color },
      grade_ids: grades
        .filter((grade) => grade.school_id === school_id && course.grades.includes(grade.name))
        .map(({ id }) => id),
      teacher_ids,
      room_id: rooms.get(course.bookables[0] ?? '')?.id ?? null,
    }
    timetable.courses.push(own)
    // Lessons on several dates that share weekday and hour become one weekly lesson.
    for (const place of new Set(weekly.map(placeOf))) {
      const [weekday = 1, hour = 1] = place.split(' ').map(Number)
      timetable.lessons.push({ id: platform.nextId(), course: own, weekday, hour })
    }
  }
}

/**
 * The details are spread first, so the id, owner and converted times replace whatever they carry
 * under these names.
 */
const addEvents = (platform: Platform, user_id: number, events: SeedEvent[]) =>
  platform.events.push(
    ...events.map(({ details }) => ({
      ...details,
      id: platform.nextId(),
      user_id,
      location: null,
      // a new school has no groups yet
      channel_ids: [],
      begins_at: local(details.begins_at),
      ends_at: local(details.ends_at),
    })),
  )

/**
 * Null and undefined are dropped, so the value that a new school begins with stays in force. Texts
 * are kept, and anything else becomes a boolean: 0 turns into false.
 */
const switches = (properties: SchoolDescription['properties'] = {}): School['properties'] =>
  Object.fromEntries(
    Object.entries(properties).flatMap(([key, value]) =>
      value === null || value === undefined ? [] : [[key, typeof value === 'string' ? value : Boolean(value)]],
    ),
  )

/** A school for developers, as one of them has described it. Its class book stays empty. */
export function makeSampleSchool(platform: Platform, description: SchoolDescription, called?: string) {
  const id = platform.nextId()
  // Counted before the school is added: with three schools present, the next is "Beispielschule
  // 1", and its slink "beispielschule-1".
  const name = called ?? `Beispielschule ${platform.schools.length - 2}`
  const slink = name.toLowerCase().replaceAll(/[^a-z\d]+/g, '-')
  const { type_key = 'gymnasium', app_branding = 'FENRA', locale = 'de', state, timetable, users } = description
  const school = createSchool(id, slink, name, 'Berlin', {
    type: SCHOOL_TYPES.find(({ key }) => key === type_key.toUpperCase()) ?? SCHOOL_TYPES[1]!,
    app_branding,
    locale: locale.toUpperCase(),
    state: state ?? 'ACTIVE',
    properties: { ...newSchoolProperties(), ...switches(description.properties) },
    provider: description.provider,
  })
  platform.schools.push(school)
  addGrades(platform, school, timetable)
  const people = addPeople(platform, school, users as Record<string, SeedUser>)
  const [first] = people
  // Object.values runs in the same order as the Object.entries in addPeople, so the index finds
  // the person made from each seed. Only users at the top level can teach, not their childs.
  const teachers = Object.values(users as Record<string, SeedUser>).flatMap(({ shortcut }, index) =>
    shortcut ? [[shortcut, people[index]!.person.id] as const] : [],
  )
  addTimetable(platform, id, timetable, new Map(teachers))
  if (first) addEvents(platform, first.person.id, description.calendar_events ?? [])
  return {
    id,
    uuid: school.uuid,
    name,
    slink,
    app_branding,
    users: Array.isArray(users)
      ? people.map(({ user }) => user)
      : Object.fromEntries(people.map(({ key, user }) => [key, user])),
  }
}
