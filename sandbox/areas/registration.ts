/*
 * Turns an activation code into an active account. The steps and information routes tell the
 * client what to ask for, and the check routes tell whether an address or name is free.
 * Registering repeats those checks, fills in the waiting person and joins the person to channels.
 * Each route that takes a code goes through newcomer, which accepts only a PENDING person of the
 * given school. Registration sets the state to ACTIVE, so a code works once.
 */
import { Hono } from 'hono'
import type { Platform } from '../platform.ts'
import { createMembership, membershipOf } from '../records/channel.ts'
import { gradeRecord, gradesOf } from '../records/grade.ts'
import { userRecord, type Person } from '../records/person.ts'
import { publicSchoolRecord } from '../records/school.ts'
import { fieldsOf, numbers, refuse, reply, text, type Sandbox } from '../requests.ts'
import { now } from '../times.ts'

/**
 * The steps that differ by type, in the order in which the client receives them. A new person type
 * needs an entry here, because stepsFor spreads the list without a fallback.
 */
const STEPS = {
  STUDENT: ['email', 'username', 'password', 'grade', 'confirmation'],
  TEACHER: ['email', 'username', 'password', 'roles', 'shortcuts', 'teaching', 'confirmation'],
  PARENT: [
    ...['email', 'username', 'password', 'confirmation'],
    ...['user-editing-block', 'child-credentials', 'child-confirmation'],
  ],
}
/**
 * For a parent this gives intro_parent_1 to intro_parent_3, then disclaimer and credentials, then
 * the steps from email to child-confirmation.
 */
const stepsFor = ({ type }: Person) => [
  ...[1, 2, 3].map((page) => `intro_${type.toLowerCase()}_${page}`),
  ...['disclaimer', 'credentials', ...STEPS[type]],
]

/** Codes are printed in groups and typed in many ways. */
export const plainCode = (code: unknown) =>
  text(code)
    .replace(/[\s_-]/g, '')
    .toLowerCase()

/** Who is to register with a code. */
function newcomer({ people }: Platform, fields: Record<string, unknown>): Person {
  // "AB12-cd 34" becomes "ab12cd34". Stored codes are compared as they are, so they must be kept
  // in lower case and without separators.
  const code = plainCode(fields['code'])
  // The test for an empty code keeps a request without one from matching a person whose stored
  // code is empty.
  const person = people.find((candidate) => code && candidate.code === code)
  // An unknown code and a code of another school get the same answer.
  if (!person || person.school_id !== Number(fields['school_id'])) refuse(400, 'Diesen Aktivierungscode gibt es nicht.')
  if (person.state !== 'PENDING') refuse(400, 'Dieser Aktivierungscode wurde schon benutzt.')
  return person
}

/**
 * The sent value is trimmed and put in lower case, but the stored one is not, so addresses and
 * usernames have to be stored in lower case. Empty stored values never count as taken.
 */
const isTaken = ({ people }: Platform, field: 'email' | 'username', value: unknown) =>
  // who is invited by mail registers with the same address
  people.some(
    (person) => person.state !== 'PENDING' && person[field] && person[field] === text(value).trim().toLowerCase(),
  )

/** Everybody belongs to the school, its staff or his class; parents belong to those of their children's classes. */
function joinGroups(platform: Platform, person: Person): void {
  // Collects the person's own class and those of the children. Somebody without a class adds
  // nothing to the list.
  const classes = [person, ...person.children.map(({ id }) => platform.person(id)!)].flatMap(
    ({ grade_id }) => gradeRecord(platform, grade_id)?.shortcut ?? [],
  )
  // A parent with a child in a class with the shortcut 7b gets "Alle Eltern" and "Eltern 7b".
  // These names are the only link to the channels, so they must match the channel names exactly.
  const names = {
    STUDENT: classes.map((name) => `Klasse ${name}`),
    PARENT: ['Alle Eltern', ...classes.map((name) => `Eltern ${name}`)],
    TEACHER: ['Kollegium'],
  }[person.type]
  for (const channel of platform.channels) {
    // A global channel is joined whatever its name. A CUSTOM channel is not joined by name, even
    // if it is called "Kollegium". Existing members are skipped, so nobody is entered twice.
    const isMeant = channel.target === 'global' || (channel.type !== 'CUSTOM' && names.includes(channel.name))
    if (isMeant && channel.school_id === person.school_id && !membershipOf(channel, person))
      channel.members.push(createMembership(person.id, { method: 'SYNC', read_at: now() }))
  }
}

export default new Hono<Sandbox>()
  .get('/registration/activationkey/steps', (c) => {
    const { platform } = c.var
    const person = newcomer(platform, c.req.query())
    const school = publicSchoolRecord(
      platform.schools.find(({ id }) => id === person.school_id)!,
      platform.origin,
    )
    return c.json(reply({ steps: stepsFor(person), user: { ...userRecord(platform, person), school } }))
  })
  .get('/registration/information', (c) => {
    const { platform } = c.var
    const person = newcomer(platform, c.req.query())
    const available = ['ALT', 'BER', 'BRG', 'NEU', 'SOM', 'TIM'].map((shortcut, id) => ({ id: 9000 + id, shortcut }))
    // An empty lastname in the query also falls back to the stored one. "Berger" gives "BE", which
    // predicts BER.
    const start = (c.req.query('lastname') || person.lastname).slice(0, 2).toUpperCase()
    // The classes are keyed by name, so of two classes with the same name only the later would
    // remain.
    return c.json(
      reply({
        grades: Object.fromEntries(
          gradesOf(platform, person.school_id).map(({ id, name }) => [name, gradeRecord(platform, id)]),
        ),
        shortcuts: { available, predicted: available.filter(({ shortcut }) => shortcut.startsWith(start)) },
        roles: [
          { key: 'TEACHER', name: 'Lehrkraft' },
          { key: 'PRINCIPAL', name: 'Schulleitung' },
          { key: 'SECRETARY', name: 'Sekretariat' },
        ],
      }),
    )
  })
  .post('/registration/check-email', async (c) =>
    c.json(reply({ state: !isTaken(c.var.platform, 'email', (await fieldsOf(c))['email']) })),
  )
  .post('/registration/check-username', async (c) =>
    c.json(reply({ state: !isTaken(c.var.platform, 'username', (await fieldsOf(c))['username']) })),
  )
  .post('/registration/activationkey/register', async (c) => {
    const { platform } = c.var
    const fields = await fieldsOf(c)
    // All refusals come before the person is changed, so after a failed attempt the person is
    // still PENDING and the code can be used again.
    const person = newcomer(platform, fields)
    const value = (name: string) => text(fields[name]).trim()
    const email = value('email').toLowerCase()
    const username = value('username').toLowerCase()
    // One of the two is enough, and the other is then stored as an empty string.
    if (!email && !username) refuse(422, 'E-Mail-Adresse oder Benutzername fehlt.')
    if (email && isTaken(platform, 'email', email)) refuse(422, 'Diese E-Mail-Adresse ist schon vergeben.')
    if (username && isTaken(platform, 'username', username)) refuse(422, 'Dieser Benutzername ist schon vergeben.')
    // The password is measured and stored untrimmed, unlike the other texts, so spaces at its ends
    // count.
    if (text(fields['password']).length < 8) refuse(422, 'Das Passwort braucht mindestens 8 Zeichen.')
    if (!value('firstname') || !value('lastname')) refuse(422, 'Der Name fehlt.')
    // Unknown values of sex become an empty string. A pupil who sends no class keeps the one
    // already recorded, and for other types the class is set to null. A shortcut is kept only for
    // teachers.
    Object.assign(person, {
      email,
      username,
      password: text(fields['password']),
      firstname: value('firstname'),
      lastname: value('lastname'),
      title: value('title'),
      sex: ['f', 'm', 'n'].includes(value('sex')) ? value('sex') : '',
      grade_id: person.type === 'STUDENT' ? Number(fields['grade_id']) || person.grade_id : null,
      shortcut_id: person.type === 'TEACHER' ? Number(fields['shortcut_id']) || null : null,
      teaching_grades: numbers(fields['teaching_grades']),
      state: 'ACTIVE',
    })
    // Has to follow the assignment, because the channels depend on the class that was just stored.
    joinGroups(platform, person)
    return c.json(reply(null))
  })
