/*
 * Offers the class books of a school as spreadsheet or CSV files. Creating an export only answers
 * that it is being prepared; a timer adds the entry two seconds later and tells the person who
 * asked. The entry holds no content, since the rows are built from the timetable and the recorded
 * topics at each download. Listing and creating need administration rights, while the download is
 * found by the uuid in its address.
 */
import { setTimeout } from 'node:timers'
import { Hono } from 'hono'
import { administered } from '../access.ts'
import { tellPeople } from '../chat.ts'
import { topicsOf } from '../records/classbook.ts'
import { gradeRecord } from '../records/grade.ts'
import { holidaysOf, schoolDays } from '../records/holiday.ts'
import { schoolYearsOf } from '../records/school.ts'
import { one, page, refuse, reply, sheet, table, type Request, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'
import { day, now } from '../times.ts'

/**
 * Notes for which school and school year a file was asked. Newer entries stand first in the list.
 */
interface Export {
  uuid: string
  id: number
  school_id: number
  classbook_id: number
  created_at: string
}

/** Class books as files. To write one takes a while. */
const exportsOf = state(() => ({ exports: [] as Export[] }))

/**
 * A class book has no record of its own: its id is that of a school year, which has to belong to
 * the administered school.
 */
function classbook(c: Request) {
  const { platform, person, school } = administered(c)
  const classbook_id = Number(c.req.param('classbook'))
  const year = schoolYearsOf(school).find(({ id }) => id === classbook_id)
  return { platform, person, school, year: year ?? refuse(404, 'Dieses Klassenbuch gibt es nicht.') }
}

export default new Hono<Sandbox>()
  .get('/management/schools/:school/classbooks/:classbook/exports', (c) => {
    const { platform, school, year } = classbook(c)
    const own = exportsOf(platform).exports.filter((one) => one.school_id === school.id && one.classbook_id === year.id)
    return page(
      c,
      own,
      ({ id, uuid, created_at }) => {
        // The uuid leads to the file; the numeric id is only listed.
        const address = `${platform.origin}/v1/exports/classbooks/${uuid}`
        return { id, created_at, meta: { xlsx: `${address}/xlsx`, csv: `${address}/csv` } }
      },
      30,
    )
  })
  .post('/management/schools/:school/classbooks/:classbook/exports/create', (c) => {
    const { platform, person, school, year } = classbook(c)
    const { life } = platform
    // unref lets the process end while an export is still waiting. The answer goes out before this
    // callback runs, so the new entry can't be part of it.
    setTimeout(() => {
      // The value of life was noted when the export was asked for. If it has changed in the
      // meantime, the late entry would land in a state to which it doesn't belong, so it is
      // dropped.
      if (platform.life !== life) return
      const id = platform.nextId()
      const written = { id, uuid: crypto.randomUUID(), school_id: school.id, classbook_id: year.id, created_at: now() }
      exportsOf(platform).exports.unshift(written)
      tellPeople(platform, [person], 'export.new', () => ({}))
    }, 2000).unref()
    return c.json(reply(null, [], ['Der Export wird vorbereitet.']))
  })
  // a plain link, which shows no token
  .get('/exports/classbooks/:export/:kind{xlsx|csv}', (c) => {
    const { platform } = c.var
    const { school_id, classbook_id } = one(c, exportsOf(platform).exports, 'export', 'Diese Datei gibt es nicht.')
    // Both lookups may assert a result, because classbook() found this school and year before the
    // export was stored.
    const year = schoolYearsOf(platform.schools.find(({ id }) => id === school_id)!).find(
      ({ id }) => id === classbook_id,
    )!
    // ISO dates sort as text, so the first one is the earlier. With a year that ends on 2026-07-31
    // and today at 2026-03-02 the book stops today; once the year is over, it stops at its end.
    const until = [year.ends_at, now().slice(0, 10)].sort()[0]!
    const lessons = platform.timetable.lessons.filter(({ course }) => course.school_id === school_id)
    // Only the last ten school days are written, with a row for each lesson on the weekday of the
    // date. A lesson without a topic still gets its row, with an empty last cell, and of several
    // topics the last one counts.
    const rows = [...schoolDays(year.begins_at, until, holidaysOf(platform))]
      .slice(-10)
      .flatMap((date) =>
        lessons
          .filter(({ weekday }) => weekday === date.getDay())
          .map((lesson) => [
            day(date),
            String(lesson.hour),
            lesson.course.grade_ids.map((id) => gradeRecord(platform, id)?.name ?? '').join(', '),
            lesson.course.subject.name,
            topicsOf(platform, lesson, date).at(-1)?.message ?? '',
          ]),
      )
    const kind = c.req.param('kind')
    const write = kind === 'csv' ? table : sheet
    return write(c, `Klassenbuch.${kind}`, [['Tag', 'Stunde', 'Klasse', 'Fach', 'Thema'], ...rows])
  })
