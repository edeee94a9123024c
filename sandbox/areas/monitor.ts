import { Hono } from 'hono'
import { clock } from '../clock.ts'
import { holidaysOf, lessonRecords, periodRecord, schoolDays } from '../records/lesson.ts'
import { isPublished, newsRecord } from '../records/news.ts'
import { refuse, reply, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'
import { day, DAY } from '../times.ts'

/** Screens in the entrance hall, by their tokens. Whoever withdraws one ends what it shows. */
export const monitorsOf = state(() => new Map([['halle', 3]]))

const box = (style: string) => ({
  css_classes: 'p-2',
  style,
  design: 'cards' as const,
  animation_speed: 12_000,
  animation_direction: 'horizontal',
  animation_effect: 'slide',
  settings: null,
})

/** What a screen shows that nobody touches: the substitutions of two days, and news. */
export default new Hono<Sandbox>().get('/public/monitors/single', (c) => {
  const { platform } = c.var
  const token = (c.req.header('authorization') ?? '').replace('Bearer ', '')
  const school_id = monitorsOf(platform).get(token) ?? refuse(401, 'Dieser Monitor ist nicht mehr angemeldet.')
  const first = c.req.query('substitution_date')?.slice(0, 10) || day(clock.today())
  const until = day(new Date(new Date(`${first} 12:00:00`).getTime() + 9 * DAY))
  const dates = [...schoolDays(first, until, holidaysOf(platform))].slice(0, 2)
  const reader = platform.people.find((person) => person.school_id === school_id && person.can['manage-users'])!
  const lessons = dates.flatMap((date) =>
    platform.timetable.lessons
      .filter(({ course, weekday }) => course.school_id === school_id && weekday === date.getDay())
      .flatMap((lesson) => lessonRecords(platform, lesson, date, reader)),
  )
  const times = platform.timetable.periods.filter((period) => period.school_id === school_id).map(periodRecord)
  const options = { date: dates.map((date) => `${day(date)} 00:00:00`), last_change: `${first} 07:05:00` }
  const news = platform.news
    .filter((item) => isPublished(item) && item.channel_ids.includes(11))
    .map((item) => newsRecord(platform, item, reader))
  const daily_comments = [{ comment: 'Die Mensa bleibt am Freitag geschlossen.' }]
  return c.json(
    reply({
      layout: { css_classes: 'd-flex flex-wrap', style: 'height: 100vh' },
      parts: [
        { ...box('flex: 1 0 100%'), type: 'HEADER', options, data: { daily_comments } },
        { ...box('flex: 2; height: 85%'), type: 'GRADES', options, data: { times, lessons } },
        { ...box('flex: 1; height: 85%'), type: 'CHANNELS', options: {}, data: news },
      ],
    }),
  )
})
