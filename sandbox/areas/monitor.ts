/*
 * Feeds screens that have no signed-in user: a token picks the entry in monitorsOf, and that entry
 * fixes the school and the layout. The main route finds the next two school days, collects their
 * lessons and the published news, and returns them as three boxes. Records are built as an
 * administrator of the school would see them, and newsFor then strips his rights and the links to
 * files. Pictures are fetched through a route of their own with the same token.
 */
import { Hono } from 'hono'
import { clock } from '../clock.ts'
import { holidaysOf, schoolDays } from '../records/holiday.ts'
import { changedAt, lessonRecords, periodRecord } from '../records/lesson.ts'
import { isPublished, newsRecord } from '../records/news.ts'
import type { Platform } from '../platform.ts'
import type { Person } from '../records/person.ts'
import { one, refuse, reply, type Sandbox } from '../requests.ts'
import { furnish, LARGE } from '../school/large.ts'
import { state } from '../state.ts'
import { day, DAY } from '../times.ts'

interface Monitor {
  school_id: number
  /**
   * Also sent as the type of the middle box, next to its design.
   */
  type: 'GRADES' | 'TEACHERS'
  design: 'cards' | 'table'
}

/** Screens in the building, by their tokens. Whoever withdraws one ends what it shows. */
export const monitorsOf = state(
  () =>
    new Map<string, Monitor>([
      ['halle', { school_id: 3, type: 'GRADES', design: 'cards' }],
      ['lehrerzimmer', { school_id: 3, type: 'TEACHERS', design: 'table' }],
      ['gross', { school_id: LARGE, type: 'GRADES', design: 'cards' }],
    ]),
)

const box = (style: string) => ({
  css_classes: 'p-2',
  style,
  animation_speed: 12_000,
  animation_direction: 'horizontal',
  animation_effect: 'slide',
  settings: null,
})

/**
 * The token is looked up on every request, so taking it out of the map shuts the screen out from
 * its next call on.
 */
const monitorOf = (platform: Platform, token = '') =>
  monitorsOf(platform).get(token) ?? refuse(401, 'Dieser Monitor ist nicht mehr angemeldet.')

/** Nobody is signed in at a screen, so it gets pictures by its token. */
function newsFor(platform: Platform, reader: Person) {
  // The uri stays as null, while medium_uri set to undefined disappears from the JSON.
  const own = (file: ReturnType<typeof newsRecord>['attachments'][number]) => ({
    ...file,
    meta: { ...file.meta, uri: null, medium_uri: undefined },
  })
  // Only a school that owns channel 11 has news here. For others everybody is undefined and the
  // filter below lets nothing through.
  const everybody = platform.channels.find(({ id, school_id }) => id === 11 && school_id === reader.school_id)
  return platform.news
    .filter((item) => isPublished(item) && everybody && item.channel_ids.includes(everybody.id))
    .map((item) => newsRecord(platform, item, reader))
    .map(({ attachments, preview, ...item }) => ({
      ...item,
      attachments: attachments.map(own),
      preview: preview && own(preview),
      can: {},
    }))
}

/** What a screen shows that nobody touches: the substitutions of two days, and news. */
export default new Hono<Sandbox>()
  .get('/public/monitors/single/attachments/:file', (c) => {
    // The token comes in the query here, since an image loaded by its address cannot send an
    // authorization header. The call matters for its refusal alone.
    monitorOf(c.var.platform, c.req.query('monitor-token'))
    const { type, content } = one(c, c.var.platform.files, 'file', 'Diese Datei gibt es nicht.')
    // The sandbox policy keeps scripts from running if the file is opened as a page of its own.
    return c.body(content, 200, { 'content-type': type, 'content-security-policy': 'sandbox' })
  })
  .get('/public/monitors/single', (c) => {
    const { platform } = c.var
    const { school_id, type, design } = monitorOf(platform, c.req.header('authorization')?.replace('Bearer ', ''))
    // Has to come before the lookups below, which read the people, lessons and periods of this
    // school.
    furnish(platform, school_id)
    const first = c.req.query('substitution_date')?.slice(0, 10) || day(clock.today())
    // Counting from noon keeps the day right when the clocks change: an hour more or less still
    // falls on the same date, while from midnight it could slip to the day before. Starting on the
    // 1st, this gives the 10th.
    const until = day(new Date(new Date(`${first} 12:00:00`).getTime() + 9 * DAY))
    // The span of nine days reaches past weekends and short holidays. In longer holidays fewer
    // than two days remain, or none, and the lessons are then empty.
    const dates = [...schoolDays(first, until, holidaysOf(platform))].slice(0, 2)
    // Stands in for the missing user. The assertion requires that every school with a monitor has
    // somebody with manage-users.
    const reader = platform.people.find((person) => person.school_id === school_id && person.can['manage-users'])!
    const lessons = dates.flatMap((date) =>
      platform.timetable.lessons
        .filter(({ course, weekday }) => course.school_id === school_id && weekday === date.getDay())
        .flatMap((lesson) => lessonRecords(platform, lesson, date, reader))
        // there is no room for more than the number
        .map((lesson) => ({ ...lesson, meta: { ...lesson.meta, displayname_hour: String(lesson.hour) } })),
    )
    const times = platform.timetable.periods.filter((period) => period.school_id === school_id).map(periodRecord)
    const options = { date: dates.map(day), last_change: changedAt(platform) }
    const daily_comments = [{ comment: 'Die Mensa bleibt am Freitag geschlossen.' }]
    return c.json(
      reply({
        layout: { css_classes: 'd-flex flex-wrap', style: 'padding: 10px' },
        parts: [
          { ...box('width: 100%; height: 15%'), type: 'HEADER', options, data: { daily_comments } },
          { ...box('width: 69.5%; height: 85%'), type, design, options, data: { times, lessons } },
          { ...box('width: 30.5%; height: 85%'), type: 'CHANNELS', options: {}, data: newsFor(platform, reader) },
        ],
      }),
    )
  })
