import type { Platform } from '../platform.ts'
import { DAY, later, now } from '../times.ts'
import { profileRights } from './profile-rights.ts'
import { permissionsOf, rolesFor } from './role.ts'
import { gradeRecord } from './grade.ts'
import { isQuiet, type Span } from './quiet-hours.ts'
import { schoolRecord } from './school.ts'
import { uuid } from './uuid.ts'

export interface Child {
  id: number
  /** MOTHER, FATHER or OTHER; null until the parent has said so, which ends the child's registration */
  relation: string | null
}

export interface Person {
  id: number
  uuid: string
  username: string
  password: string
  type: 'TEACHER' | 'STUDENT' | 'PARENT'
  /** in words */
  role: string
  sex: 'f' | 'm' | 'n' | ''
  title: string
  firstname: string
  lastname: string
  email: string
  phone: string
  locale: string
  school_id: number
  grade_id: number | null
  shortcut_id: number | null
  /** what the timetable calls a teacher */
  initials?: string
  children: Child[]
  /** PENDING until somebody registers with the code */
  state: 'ACTIVE' | 'PENDING' | 'DELETED' | 'ARCHIVED'
  /** when it was deleted or put away */
  left_at: string | null
  code: string | null
  /** with it a parent adds himself to the child */
  parent_code: string | null
  tfa_mode: 'email' | 'phone' | null
  password_changed_at: string | null
  loggedin_at: string | null
  is_trackable: boolean
  expire_at: string | null
  /** hears how the deletion of the account goes on */
  deletion_email: string | null
  deletion_requested_at: string | null
  deletion_approved_at: string | null
  /** settings, such as `news.default.language` */
  properties: Record<string, unknown>
  /** when notifications are silent, by the English name of the day */
  pauses: Record<string, Span>
  can: Record<string, 0 | 1>
  /** whose news and messages he doesn't want to see */
  blocked: number[]
}

const written: Record<string, string> = { ä: 'ae', ö: 'oe', ü: 'ue', ß: 'ss' }
const latin = (name: string) => name.replace(/[äöüß]/g, (letter) => written[letter]!)

const rightsOf = {
  TEACHER: [
    ...['create-channel', 'create-news', 'create-events'],
    ...['view-timetables', 'view-classbook-overview', 'change-shortcut'],
  ],
  STUDENT: ['change-grade'],
  PARENT: ['add-child'],
}
const forAll = ['create-conversation', 'view-calendars', 'view-classbook']

export function createPerson(
  id: number,
  name: string,
  details: Pick<Person, 'type' | 'role' | 'sex'> & Partial<Person>,
): Person {
  const [firstname = '', lastname = ''] = name.split(' ')
  const username = latin(`${firstname}.${lastname}`.toLowerCase())
  const isTeacher = details.type === 'TEACHER'
  return {
    id,
    uuid: uuid('person', id),
    username,
    password: 'kivo',
    title: '',
    firstname,
    lastname,
    email: `${username}@goethe.example`,
    phone: '',
    locale: 'de',
    school_id: 3,
    grade_id: null,
    shortcut_id: isTeacher ? id : null,
    children: [],
    state: 'ACTIVE',
    left_at: null,
    code: null,
    parent_code: null,
    tfa_mode: null,
    password_changed_at: null,
    loggedin_at: null,
    is_trackable: false,
    expire_at: null,
    deletion_email: null,
    deletion_requested_at: null,
    deletion_approved_at: null,
    properties: {},
    pauses: {},
    blocked: [],
    ...details,
    can: {
      ...Object.fromEntries(Object.values(rightsOf).flatMap((rights) => rights.map((right) => [right, 0 as const]))),
      ...Object.fromEntries([...rightsOf[details.type], ...forAll].map((right) => [right, 1 as const])),
      ...details.can,
    },
  }
}

/** Whether somebody may sign in. Who leaves with a school year has a few days to take what is his. */
export const mayEnter = ({ state, expire_at }: Person) =>
  ['ACTIVE', 'PENDING'].includes(state) || Boolean(expire_at && expire_at > now())

/** Ends an account with the school year. */
export const retire = (person: Person) =>
  void Object.assign(person, { state: 'DELETED', left_at: now(), expire_at: later(7 * DAY) })

export const displayname = ({ firstname, lastname }: Person) => `${firstname} ${lastname}`

/** What somebody may do in the class books of his school. */
export function classbookRights({ type, can }: Pick<Person, 'type' | 'can'>): Record<string, 0 | 1> {
  const manages = can['manage-users'] ?? 0
  const isTeacher = type === 'TEACHER' ? 1 : 0
  const isParent = type === 'PARENT' ? 1 : 0
  return {
    'manage-classbook': manages,
    'manage-exports': manages,
    'manage-absence-types': manages,
    'manage-sick-notes': isTeacher,
    'view-sick-notes': isTeacher || isParent,
    'view-grades': isTeacher,
    'view-all-entities': isTeacher,
    'view-courses': 1,
    'view-users': 1,
  }
}

/** How the timetable calls a teacher. */
export const shortName = ({ initials, lastname }: Pick<Person, 'initials' | 'lastname'>) =>
  initials ?? lastname.slice(0, 3).toUpperCase()

/** Gives a name of his own to every teacher of a school whose usual one is taken. */
export function tellTeachersApart(people: readonly Person[]): void {
  const taken = new Set<string>()
  for (const person of people) {
    if (person.type !== 'TEACHER') continue
    const [first, last] = [person.firstname, person.lastname].map((name) => name.toUpperCase()) as [string, string]
    const names = [last.slice(0, 3), ...[...first].map((letter) => last.slice(0, 2) + letter)]
    const free = names.find((name) => !taken.has(name)) ?? `${last.slice(0, 2)}${taken.size}`
    person.initials = free
    taken.add(free)
  }
}

export function shortcutOf(person: Person) {
  const { shortcut_id } = person
  const name = shortName(person)
  return shortcut_id ? { id: shortcut_id, shortcut: name, name, meta: { displayname: name } } : null
}

export const deletionState = ({ deletion_requested_at, deletion_approved_at }: Person) => ({
  deletion_request_submitted: !!deletion_requested_at,
  deletion_request_approved: !!deletion_approved_at,
})

/** A person as lists and messages show him to others. */
export const personRow = (person: Person) => ({
  id: person.id,
  uuid: person.uuid,
  type: person.type,
  sex: person.sex,
  title: person.title,
  firstname: person.firstname,
  lastname: person.lastname,
  salutation: { f: 'Frau', m: 'Herr', n: '', '': '' }[person.sex],
  school_id: person.school_id,
  grade_id: person.grade_id,
  state: person.state,
  expire_at: person.expire_at,
  can: {} as Record<string, 0 | 1>,
  meta: {
    displayname: displayname(person),
    subtitle: person.role,
    is_paused: isQuiet(person.pauses),
    ...deletionState(person),
  },
})

/** What its school's class book allows is the viewer's. */
const relativeRecord = (platform: Platform, person: Person, viewer: Person) => ({
  ...personRow(person),
  grade: gradeRecord(platform, person.grade_id),
  school: schoolRecord(
    platform.schools.find(({ id }) => id === person.school_id)!,
    classbookRights(viewer),
  ),
})

/** When two people became parent and child here. */
const pivot = (parent: Person, child: Person) => [
  { user_id: child.id, parent_id: parent.id, created_at: '2025-08-18 17:20:00' },
]

/** The children of somebody, with the right to register those whose relation to him is still open. */
export const childrenOf = (platform: Platform, parent: Person, viewer = parent) =>
  parent.children.map(({ id, relation }) => ({
    ...relativeRecord(platform, platform.person(id)!, viewer),
    parent_pivot: pivot(parent, platform.person(id)!),
    ...(relation ? { can: { register: 0 } } : { can: { register: 1 }, code: platform.person(id)!.code }),
  }))

export const parentsOf = (platform: Platform, child: Person, viewer = child) =>
  platform.people
    .filter(({ children }) => children.some(({ id }) => id === child.id))
    .map((parent) => ({ ...relativeRecord(platform, parent, viewer), child_pivot: pivot(parent, child) }))

/** Whoever has changed nothing hears of everything, but by push only. */
export const settingsOf = ({ properties, pauses }: Person): Record<string, unknown> => ({
  'users.notifications.news.push': '1',
  'users.notifications.timetables.push': '1',
  'users.notifications.channels.push': '1',
  'users.notifications.calendar.push': '1',
  'users.notifications.news.email': '0',
  'users.notifications.muted.days': JSON.stringify(Object.keys(pauses)),
  ...properties,
})

/** A person as he sees himself, and as his parents and his school's administrators do. */
export const userRecord = (platform: Platform, person: Person, viewer = person) => ({
  ...relativeRecord(platform, person, viewer),
  username: person.username,
  email: person.email,
  phone: person.phone,
  locale: person.locale,
  code: person.code,
  tfa_mode: person.tfa_mode,
  password_changed_at: person.password_changed_at,
  is_trackable: person.is_trackable,
  deletion_email: person.deletion_email,
  shortcut_id: person.shortcut_id,
  shortcut: shortcutOf(person),
  roles: rolesFor(platform, person).map(({ id, key, name }) => ({ id, key, name })),
  permissions: permissionsOf(platform, person),
  primary_role: { translated_description: person.role },
  can: { ...person.can, ...profileRights(viewer, person) },
  created_at: '2025-08-18 07:30:00',
  loggedin_at: person.loggedin_at,
  properties: { is_ping_opted_out: false, 'users.hints.news.hidden': false, ...settingsOf(person) },
  childs: childrenOf(platform, person, viewer),
  parents: parentsOf(platform, person, viewer),
})
