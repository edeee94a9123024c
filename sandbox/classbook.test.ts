/*
 * Follows one German lesson of class 10 through the class book: its topic, homework, notices and
 * absences, written by one person and read by others. The setup before each test makes a fresh
 * platform and stores the ids of that lesson and of its entry in `lesson` and `entry`, from which
 * the tests build their addresses. Where an answer does not show enough, the tests look into the
 * platform's records, and one changes them there. Histories are compared as whole lists with the
 * newest version first.
 */
import { beforeEach, expect, it } from 'vitest'
import { freshPlatform } from '../tests/support/platform.ts'
import { absencesOf } from './records/absence.ts'
import { classbookOf } from './records/classbook.ts'
import { entryId, occurrenceId } from './records/lesson.ts'

let { platform, as } = freshPlatform()
let lesson = 0
let entry = 0
beforeEach(() => {
  ;({ platform, as } = freshPlatform())
  // Needs a course that teacher 7 gives and class 10 attends, since Anna writes into this lesson
  // and Ben reads it.
  const german = platform.timetable.lessons.find(
    ({ course }) => course.teacher_ids.includes(7) && course.grade_ids.includes(10),
  )!
  // Months count from 0, so this is 6 May 2024, a Monday. Weekday 1 adds nothing and weekday 3
  // leads to 8 May, so the lesson falls within the illness reported for all of May below.
  const monday = new Date(2024, 4, 6)
  monday.setDate(monday.getDate() + german.weekday - 1)
  lesson = occurrenceId(german, monday)
  entry = entryId(lesson)
})

it('keeps what a lesson was about, with its former versions', async () => {
  const anna = as('anna')
  const ben = as('ben')
  const topic = (message: string) => anna('POST', `/classbooks/entries/${entry}/topic`, { message })
  await topic('Fabeln')
  await topic('Fabeln und ihre Moral')
  const { data: told } = await ben('GET', `/timetables/lessons/${lesson}/classbook-entry`)
  expect(told['topic']).toMatchObject({ message: 'Fabeln und ihre Moral' })
  expect((await anna('GET', `/classbooks/entries/${entry}/topic/history`)).list.length).toBeGreaterThan(1)
  expect((await ben('POST', `/classbooks/entries/${entry}/topic`, { message: 'Nichts' })).status).toBe(403)
})

it('shows homework to the class, also after it was changed, until it is deleted', async () => {
  const anna = as('anna')
  const ben = as('ben')
  const homework = { source_entry_id: entry, message: 'Seite 48', effort: 30, expires_at: '2024-05-10T08:00:00+02:00' }
  const { data } = await anna('POST', '/classbooks/2/homeworks', homework)
  await anna('PUT', `/classbooks/2/homeworks/${data.id}`, { ...homework, message: 'Seite 49' })
  const read = async () => (await ben('GET', '/classbooks/2/homeworks/grades/10?ends_at=2024-12-31')).list
  // Matching a list also compares its length, so the change has to replace the homework and not
  // add a second one.
  expect(await read()).toMatchObject([
    { message: 'Seite 49', effort: 30, source_entry: { id: entry, lesson_id: lesson } },
  ])
  await anna('DELETE', `/classbooks/2/homeworks/${data.id}`)
  expect(await read()).toEqual([])
})

it('lets parents report their own child ill, and shows it in the lesson', async () => {
  const illness = {
    begins_at: '2024-05-01 00:00:00',
    ends_at: '2024-05-31 23:59:00',
    type_id: 2,
    excuse_note: 'Fieber',
  }
  expect((await as('cora')('POST', '/classbooks/2/absences', { ...illness, user_id: 8 })).status).toBe(200)
  // The same report fails for 10, who is not Cora's child, so the refusal depends on the pupil and
  // not on the form.
  expect((await as('cora')('POST', '/classbooks/2/absences', { ...illness, user_id: 10 })).status).toBe(403)
  const attendance = async () => {
    const { data } = await as('anna')('GET', `/classbooks/entries/${entry}/users/8`)
    return [data['is_absent'], (data['absence'] as { excuse_note: string } | null)?.excuse_note]
  }
  expect(await attendance()).toEqual([true, 'Fieber'])
  // Takes the pupil's absence away for this one lesson, not for the whole month.
  await as('anna')('PUT', `/classbooks/entries/${entry}/users/8/absent/remove`)
  expect(await attendance()).toEqual([false, undefined])
  // The illness is cut in two around the lesson: one part still begins on 1 May, the other follows
  // after the lesson, and both keep the note.
  const parts = absencesOf(platform).absences.filter(
    ({ excuse_note, user_id }) => user_id === 8 && excuse_note === 'Fieber',
  )
  expect(parts.map(({ begins_at }) => begins_at.slice(0, 10))).toEqual(['2024-05-01', expect.any(String)])
})

/** What the class book has of a class, page by page. */
async function everything(kind: string) {
  // The high limit fetches in one answer what the tests count as a whole.
  const { list } = await as('anna')('GET', `/classbooks/2/${kind}/grades/10?limit=500`)
  return list
}

it('has two weeks of lessons behind it, some of them still without a topic or a check of who was there', async () => {
  const entries = await everything('entries')
  // Measured against the real clock, as the seeded entries lie around the present day and not
  // around the lesson of May 2024.
  const past = entries.filter(({ ends_at }) => new Date(ends_at as string) < new Date())
  const isWritten = ({ topic, meta }: (typeof past)[number]) => topic && meta['is_absence_checked']
  expect(past.length).toBeGreaterThan(40)
  const written = past.filter(isWritten).length
  expect(written).toBeGreaterThan(past.length / 2)
  expect(written).toBeLessThan(past.length)
  const { list: open } = await as('anna')('GET', '/classbooks/2/entries/grades/10?limit=500&is_open=1')
  // Open means a past lesson that lacks its topic or its check: with 50 past lessons and 40
  // written ones, the filter must return 10, and none that are still to come.
  expect(open).toHaveLength(past.length - written)
  for (const kind of ['homeworks', 'notices']) expect(await everything(kind)).not.toEqual([])
})

it('tells families what concerns them, and no more', async () => {
  const [notice] = await everything('notices')
  const about = (notice!['users'] as { id: number }[])[0]!.id
  // Rewrites the notice in the records so that it concerns pupil 8 alone. Ben is that pupil and
  // Cora his parent, so both must find it, while Cem must not.
  classbookOf(platform).items.find(({ id }) => id === notice!.id)!.versions[0]!.fields['users'] = [8]
  const ids = async (name: string) =>
    (await as(name)('GET', '/classbooks/2/notices/grades/10?limit=500')).list.map(({ id }) => id)
  expect(about).toBeGreaterThan(0)
  expect(await ids('ben')).toContain(notice!.id)
  expect(await ids('cora')).toContain(notice!.id)
  expect(await ids('cem')).not.toContain(notice!.id)
})

it.each([
  ['anna', 'courses/1000', true],
  ['anna', 'users/8', true],
  ['cora', 'users/8', true],
  ['cora', 'grades/10', true],
  ['ben', 'users/8', true],
])('tells %s who was missing: %s', async (name, address, isTold) => {
  const { data } = await as(name)('GET', `/classbooks/2/absences/${address}`)
  const missing = data['absences'] as { user: { id: number; grade_id: number } }[]
  // `every` also holds for an empty list, so the next line has to check that anybody is listed.
  expect(missing.every(({ user }) => user.grade_id === 10)).toBe(true)
  expect(missing.length > 0).toBe(isTold)
})

it('remembers how an absence was before somebody changed it, and when the parents were told', async () => {
  const { uuid, begins_at, ends_at } = absencesOf(platform).absences.find(({ user_id }) => user_id === 8)!
  const address = `/classbooks/2/absences/${uuid}`
  await as('anna')('PUT', address, { begins_at, ends_at, type_id: 1, excuse_note: 'Arzt' })
  await as('anna')('POST', '/classbooks/2/absences/notify-users', { absences_uuids: [uuid] })
  const { list } = await as('anna')('GET', `${address}/history`)
  // The later version has type 1 and the former one type 3. Exactly two versions are expected, so
  // telling the parents marks the current one and adds none.
  expect(list).toMatchObject([{ excuse_note: 'Arzt', last_contacted_at: expect.any(String) }, { type: { id: 3 } }])
  expect((await as('cora')('POST', '/classbooks/2/absences/notify-users', {})).status).toBe(403)
})

it('counts who came late as present, and keeps that when he leaves early', async () => {
  const anna = as('anna')
  const path = `/classbooks/entries/${entry}/users/8`
  const told = async () => (await anna('GET', `/timetables/lessons/${lesson}/classbook-entry`)).data
  const { begins_at, meta } = await told()
  const at = (minutes: number) => new Date(Date.parse(begins_at as string) + minutes * 60_000).toISOString()
  await anna('POST', `${path}/absent`, { begins_at, type_id: 1 })
  // The absence now lasts from the beginning to minute 10. Coming late leaves the pupil present,
  // so `meta` must equal what it was before any absence.
  expect((await anna('PUT', `${path}/absent/too-late`, { ends_at: at(10), type_id: 4 })).data['is_absent']).toBe(false)
  expect((await told())['meta']).toEqual(meta)
  expect((await anna('POST', `${path}/absent`, { begins_at: at(30), type_id: 5 })).data['is_absent']).toBe(true)
  // Types above 3 leave out the absence of type 3 that this pupil has from the start. Leaving at
  // minute 30 adds a second record and must not overwrite the late arrival.
  const kept = absencesOf(platform).absences.filter(({ user_id, type_id }) => user_id === 8 && type_id > 3)
  expect(kept.map(({ type_id }) => type_id)).toEqual([4, 5])
})

it('remembers who changed an absence, and lets parents take away no comment that they do not see', async () => {
  const illness = { user_id: 8, begins_at: '2024-05-06 00:00:00', ends_at: '2024-05-08 23:59:59', type_id: 2 }
  const { data } = await as('cora')('POST', '/classbooks/2/absences', illness)
  const path = `/classbooks/2/absences/${String(data['uuid'])}`
  await as('ada')('PUT', path, { ...illness, comment: 'Mutter rief an' })
  // Cora sends null for a comment that Ada wrote. The history must still show that comment in
  // Cora's version, while her new excuse is accepted.
  await as('cora')('PUT', path, { ...illness, excuse_note: 'Fieber', comment: null })
  const { list } = await as('anna')('GET', `${path}/history`)
  const editor = (version: Record<string, unknown>) => (version['edited_by'] as { id: number } | null)?.id
  // Newest first: Cora (9), Ada (11), then the first report, which nobody has edited and which
  // therefore has neither editor nor comment.
  expect(list.map((version) => [editor(version), version['comment']])).toEqual([
    [9, 'Mutter rief an'],
    [11, 'Mutter rief an'],
    [undefined, null],
  ])
})

it('shows each school its own courses, and the absences of its own pupils', async () => {
  for (const name of ['hugo', 'ada']) {
    const person = platform.people.find(({ username }) => username === name)!
    const own = new Set([person.school_id])
    const { data: found } = await as(name)('GET', '/classbooks/2/courses')
    const schoolOf = ({ id }: { id: number }) =>
      platform.timetable.courses.find((course) => course.id === id)!.school_id
    // Equality with a set of one school fails both when a foreign course slips in and when the
    // list is empty.
    expect(new Set((found['courses'] as { id: number }[]).map(schoolOf))).toEqual(own)
    const { data } = await as(name)('GET', '/classbooks/2/absences/sick')
    const absences = data['absences'] as { user_id: number }[]
    expect(new Set(absences.map(({ user_id }) => platform.person(user_id)!.school_id))).toEqual(own)
  }
})
