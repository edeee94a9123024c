/*
 * Builds the channels in a fixed order: first those for the whole school, then classes, groups and
 * chats with fixed ids, last as many chats as Anna lacks. `add` turns a list of users and a `Plan`
 * into a channel, and `write` supplies its messages. Helpers such as `ids` and `parentsOf` pick
 * the members from `people`. The last step counts what the earlier ones put into `channels`, so it
 * has to stay at the end.
 */
import { clock } from '../clock.ts'
import { createChannel, createMembership, type Channel, type Membership } from '../records/channel.ts'
import { GRADES, gradeId } from '../records/grade.ts'
import type { Person } from '../records/person.ts'
import { schoolYearKey } from '../records/school.ts'
import { ago, DAY, HOUR, MINUTE, moment } from '../times.ts'
import { classChat } from './class-chat.ts'
import { LATER_PUPILS } from './people.ts'
import { converse, type SCRIPTS } from './conversations.ts'

const ANNA = 7
const BEN = 8
const CORA = 9
const CEM = 10
const ADA = 11
const OLGA = 12

interface Plan {
  kind: keyof typeof SCRIPTS
  /** when its last message was written */
  ended: number
  /** how many messages; a short conversation when missing */
  length?: number
  /** who hasn't read its last messages yet */
  waiting?: number[]
}

/** The channels of the Goethe-Schule. Anna belongs to 200 of them, and one holds 5,000 messages. */
export function createChannels(people: Person[]): Channel[] {
  // Activity, reading times and messages count back from this one moment, so they fit together.
  const start = clock.today()
  const created_at = moment(ago(150 * DAY))
  const channels: Channel[] = []

  // The first user leads the channel unless `admins` says otherwise, so the order of `users`
  // matters.
  function add(
    id: number,
    users: number[],
    plan: Plan,
    details: Partial<Channel> & { name?: string } = {},
    admins = users.slice(0, 1),
  ) {
    const { ended, waiting = [] } = plan
    const activity_at = moment(ago(ended, start))
    // Somebody who waits has read up to ten minutes before the last message. In channel 12 that is
    // 22 minutes ago for Anna, so the messages from 18 and 12 minutes ago are new to her.
    const member = (user_id: number): Membership =>
      createMembership(user_id, {
        is_admin: admins.includes(user_id),
        read_at: waiting.includes(user_id) ? moment(ago(ended + 10 * MINUTE, start)) : activity_at,
      })
    const fields = {
      name: '',
      created_at,
      activity_at,
      updated_at: activity_at,
      members: users.map(member),
      ...details,
    }
    // Messages are handed over as a function, so `add` itself writes none, not even the 5,000 of
    // channel 14.
    channels.push(createChannel(id, fields, () => write(id, users, plan)))
  }

  // Channel 12 has its own script, which ignores `ended` and `length`. Its last message is 12
  // minutes old there, and the plan of the channel must say the same for `activity_at` to fit.
  const write = (id: number, users: number[], { kind, ended, length }: Plan) =>
    id === 12 ? classChat(id, users, start) : converse(id, users, kind, start, ended, length)

  // Keeps the order of `people`, on which picks by position such as `teachers[6]` depend.
  const ids = (test: (person: Person) => boolean) =>
    people.filter((person) => person.state === 'ACTIVE' && test(person)).map(({ id }) => id)
  const teachers = ids(({ type, school_id }) => type === 'TEACHER' && school_id === 3)
  const pupilsOf = (grade: string) => ids(({ grade_id }) => grade_id === gradeId(grade))
  const parentsOf = (pupils: number[]) => ids(({ children }) => children.some(({ id }) => pupils.includes(id)))
  const others = (list: number[], ...known: number[]) => list.filter((id) => !known.includes(id))

  const everybody = ids(({ school_id }) => school_id === 3)
  const schoolWide = {
    type: 'GLOBAL',
    target: 'global',
    group: 'global',
    is_twoway: false,
    is_leavable: false,
  } as const
  // These two channels bypass `add`: they have no plan and no messages.
  const members = everybody.map((id) => createMembership(id, { is_admin: id === ADA, method: 'SYNC' }))
  channels.push(createChannel(11, { name: 'Goethe-Schule', created_at, members, ...schoolWide }))
  const parents = ids(({ school_id, type }) => school_id === 3 && type === 'PARENT')
  const families = [ADA, ...parents].map((id) => createMembership(id, { is_admin: id === ADA, method: 'SYNC' }))
  const allParents = { ...schoolWide, name: 'Alle Eltern', target: 'parents' }
  channels.push(createChannel(45, { created_at, members: families, ...allParents }))

  // Ben and Cem are listed by name wherever they belong, and would be members twice if they stayed
  // in here.
  const pupils = others(pupilsOf('7b'), BEN, CEM)
  const official = { type: 'GENERATED', is_leavable: false } as const
  // `classChat` takes the first four users as Anna, Ben, Cem and another pupil, so this order must
  // stay.
  add(
    12,
    [ANNA, BEN, CEM, ...pupils],
    { kind: 'class', ended: 12 * MINUTE, waiting: [ANNA] },
    {
      ...official,
      name: 'Klasse 7b',
      description: 'Alles, was unsere Klasse angeht',
      target: 'students',
    },
  )
  add(
    13,
    [ANNA, CORA, ...others(parentsOf(pupils), CORA)],
    { kind: 'parents', ended: 3 * HOUR, length: 5 },
    {
      ...official,
      name: 'Eltern 7b',
      target: 'parents',
      is_twoway: false,
    },
  )
  add(
    14,
    [ADA, ...teachers.filter((id) => id !== ADA)],
    { kind: 'staff', ended: HOUR, length: 5000 },
    {
      ...official,
      name: 'Kollegium',
      target: 'teachers',
    },
  )
  add(15, [ANNA, BEN], { kind: 'question', ended: 40 * MINUTE, waiting: [ANNA] }, { type: 'CHAT' })
  add(16, [ANNA, CORA], { kind: 'family', ended: 5 * HOUR }, { type: 'CHAT' })

  /** Two people of whom neither leads the other. */
  const talk = (id: number, two: number[], plan: Plan, details = {}) =>
    add(id, two, plan, { type: 'CHAT', ...details }, two)
  const mate = pupils[0]!
  const neighbour = others(parentsOf(pupils), CORA)[0]!
  talk(17, [BEN, CEM], { kind: 'friends', ended: 2 * HOUR })
  talk(46, [BEN, mate], { kind: 'friends', ended: 8 * HOUR })
  talk(36, [neighbour, CORA], { kind: 'neighbours', ended: 25 * MINUTE, waiting: [CORA] })
  const team = [teachers[6]!, BEN, CEM, ...pupils.slice(0, 8)]
  add(34, team, { kind: 'club', ended: 4 * HOUR, waiting: [BEN] }, { name: 'Fußball-AG' })
  // Ada (11) and Cora (9) have ids that 7 doesn't divide, so the filter can't add them a second
  // time.
  const helpers = [ADA, CORA, ...ids(({ type, id }) => type === 'PARENT' && id % 7 === 0)]
  add(37, helpers, { kind: 'friendsOfSchool', ended: 9 * HOUR }, { name: 'Förderverein' })
  const heads = [...teachers.slice(3, 6), ADA]
  add(38, heads, { kind: 'group', ended: 20 * MINUTE, waiting: [ADA] }, { name: 'Schulleitung' })
  // Takes the ids 39 to 42, with last messages 2, 9, 16 and 23 hours ago. A fifth teacher would
  // collide with channel 43.
  for (const [index, id] of teachers.slice(8, 12).entries())
    talk(39 + index, [ADA, id], { kind: 'colleague', ended: (2 + 7 * index) * HOUR })

  const staff = ids(({ school_id }) => school_id === 1)
  const school = { school_id: 1 }
  add(43, staff, { kind: 'team', ended: 45 * MINUTE, waiting: [OLGA] }, { ...school, name: 'Team Kivo' })
  talk(44, staff.slice(0, 2), { kind: 'team', ended: 5 * HOUR }, school)

  const groups =
    'Fachschaft Deutsch,Theater-AG,Schulfest,Deutsch 9a,Deutsch 10c,Geschichte 8b,Streitschlichter,Schülerzeitung,Lesenacht,Bücherei,Chor,Wandertag,Austausch Lyon,Projektwoche'
  // The 14 names fill the ids 20 to 33. One more would take 34, which the Fußball-AG has.
  groups.split(',').forEach((name, index) => {
    // Three teachers, moving on by one with each group, and pupils from a start that repeats after
    // four groups. Group 5 gets the teachers 8 to 10 and the pupils 1 to 8, counted from 0.
    const members = [ANNA, ...teachers.slice(3 + index, 6 + index), ...pupils.slice(index % 4, 9)]
    add(20 + index, members, { kind: 'group', ended: (6 + 9 * index) * HOUR }, { name })
  })

  // the German lessons of last year, whose content could move on
  const course = [ANNA, BEN, CEM, ...pupils.slice(0, 6)]
  const waiting = { target: 'courses', type: 'GENERATED', is_movable: true } as const
  add(
    18,
    course,
    { kind: 'class', ended: 60 * DAY, length: 40 },
    { ...waiting, name: 'Deutsch 6b', group: schoolYearKey(-1) },
  )
  add(
    19,
    course,
    { kind: 'class', ended: 20 * DAY, length: 1 },
    { ...waiting, name: 'Deutsch 7b', group: schoolYearKey() },
  )

  // The index counts without 7b, so the ids from 50 on have no gap. They must stay below 100,
  // where Anna's chats begin.
  GRADES.filter((grade) => grade !== '7b').forEach((grade, index) => {
    const members = [teachers[5 + index]!, ...pupilsOf(grade)]
    add(
      50 + index,
      members,
      { kind: 'class', ended: (2 + index) * HOUR },
      {
        ...official,
        name: `Klasse ${grade}`,
        target: 'students',
      },
    )
  })

  // Ben and Cora are left out because they have their chats with Anna already, in channels 15 and
  // 16.
  const partners = others(everybody, ANNA, BEN, CORA).filter((id) => (id < 15 || id > 24) && id < LATER_PUPILS)
  // Global channels don't count towards the 200. Another channel with Anna further up means one
  // chat less below.
  const known = channels.filter(
    ({ type, members }) => type !== 'GLOBAL' && members.some(({ user_id }) => user_id === ANNA),
  ).length
  for (let index = 0; index < 200 - known; index++) {
    // Steps of seven mix the partners, and the remainder wraps around: of 300 partners, index 43
    // takes number 301 % 300 = 1. Nobody comes twice while there are enough partners and 7 doesn't
    // divide their number.
    const partner = people.find(({ id }) => id === partners[(index * 7) % partners.length])!
    const kind = ({ TEACHER: 'colleague', PARENT: 'family', STUDENT: 'pupil' } as const)[partner.type]
    const admins = kind === 'colleague' ? [ANNA, partner.id] : [ANNA]
    add(100 + index, [ANNA, partner.id], { kind, ended: (8 + 5 * index) * HOUR }, { type: 'CHAT' }, admins)
  }
  return channels
}
