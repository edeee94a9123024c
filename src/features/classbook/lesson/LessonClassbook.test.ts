/*
 * Runs the class book view of a lesson against a simulated platform and checks both what shows and
 * what was sent. `openLessons` mounts the view once, and the tests switch lessons by setting
 * `lessonId`. Slow lines are played with `platform.hold`, which returns the function that lets the
 * reply go, and failures with entries in `platform.rules`. The records of the platform are also
 * read and changed directly, to stand for what other people do or to see what was really stored.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import type { EntryReply } from '@/api/replies/classbook'
import { hasFormDrafts } from '@/store/formDrafts'
import { open } from '@tests/open'
import { classbookOf } from '../../../../sandbox/records/classbook'
import { entryId, occurrenceId } from '../../../../sandbox/records/lesson'
import ClassbookEntryOverview from '../shared/ClassbookEntryOverview.vue'

/**
 * The date of a weekday in the week that begins on 6 May 2024: 1 gives the 6th, 3 gives the 8th.
 */
const monday = (weekday: number) => new Date(2024, 4, 5 + weekday)

/** Two lessons of Anna. */
async function openLessons(as = 'anna') {
  // With 0 no view is rendered, so setting it back to 0 closes the lesson.
  const lessonId = ref(0)
  const told = vi.fn<(entry: EntryReply) => void>()
  const page = () =>
    lessonId.value ? h(ClassbookEntryOverview, { lessonId: lessonId.value, onUpdateEntry: told }) : undefined
  const opened = await open(page, { as })
  const own = opened.platform.timetable.lessons.filter(({ course }) => course.id === 1000)
  // An occurrence is a lesson on one date, so its id is made from both.
  const ids = own.slice(0, 2).map((lesson) => occurrenceId(lesson, monday(lesson.weekday))) as [number, number]
  const { topics } = classbookOf(opened.platform)
  // The topics carry the lesson's id in their text, so a test can tell which lesson is showing.
  for (const id of ids) topics.set(id, [{ user_id: 7, updated_at: '2024-05-06', message: `Thema ${id}`, fields: {} }])
  const topic = () => opened.screen.findByRole<HTMLTextAreaElement>('textbox', { name: 'Themen' })
  return { ...opened, lessonId, ids, told, topic }
}

// The draft belongs to a lesson and not to the text field: it must survive a switch to another
// lesson and back, as well as a save that fails.
it('keeps a typed topic at its lesson: through replies, other lessons and failures', async () => {
  const { screen, user, platform, lessonId, ids, topic, sent } = await openLessons()
  const [first, second] = ids
  lessonId.value = first
  await expect.poll(async () => (await topic()).value).toBe(`Thema ${first}`)
  await user.clear(await topic())
  await user.type(await topic(), 'Fabeln')

  // a late reply of the first lesson comes when the second one shows
  const release = platform.hold(`/timetables/lessons/${second}/classbook-entry`)
  lessonId.value = second
  // While the reply is held there must be no field at all, or the text of the first lesson could
  // be taken for the second one's.
  await expect.poll(() => screen.queryByRole('textbox')).toBeNull()
  release()
  await expect.poll(async () => (await topic()).value).toBe(`Thema ${second}`)
  // Nothing was typed at the second lesson, so there is nothing to save.
  expect(screen.queryByRole('button', { name: 'Speichern' })).toBeNull()

  lessonId.value = first
  await expect.poll(async () => (await topic()).value).toBe('Fabeln')
  const path = `/classbooks/entries/${entryId(first)}/topic`
  // Only the first save is refused; the second click reaches the platform.
  platform.rules.push({ path, status: 500, times: 1 })
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  await expect.poll(() => sent('POST', path)).toHaveLength(1)
  expect((await topic()).value).toBe('Fabeln')
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  await expect.poll(() => screen.queryByRole('button', { name: 'Speichern' })).toBeNull()
  expect(sent('POST', path).at(-1)).toEqual({ message: 'Fabeln' })
  expect(classbookOf(platform).topics.get(first)!.at(-1)!.message).toBe('Fabeln')
  // The second lesson still has just the topic it began with, so nothing was written to the wrong
  // one.
  expect(classbookOf(platform).topics.get(second)).toHaveLength(1)
})

// The draft has to go when the save succeeds, even though the view that started it is no longer
// mounted.
it('leaves nothing unsaved behind when a lesson is closed while its topic is on its way', async () => {
  const { screen, user, platform, lessonId, ids, topic } = await openLessons()
  lessonId.value = ids[0]
  await user.type(await topic(), ' und mehr')
  expect(hasFormDrafts(7)).toBe(true)
  // Holding the reply makes sure that the lesson closes before the save is answered.
  const release = platform.hold(`/classbooks/entries/${entryId(ids[0])}/topic`)
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  lessonId.value = 0
  await expect.poll(() => screen.queryByRole('textbox')).toBeNull()
  release()
  await expect.poll(() => hasFormDrafts(7)).toBe(false)
})

// A topic of somebody else must not replace the typed one, nor stay hidden: both show until the
// user saves.
it('shows beside a topic that is being written which one somebody else has saved meanwhile', async () => {
  const { screen, user, platform, lessonId, ids, topic } = await openLessons()
  lessonId.value = ids[0]
  await user.type(await topic(), ' und mehr')
  const other = { user_id: 8, updated_at: '2024-05-07', message: 'Balladen', fields: {} }
  classbookOf(platform).topics.get(ids[0])!.push(other)
  // Going to the other lesson and back makes the view load the first one again, which brings in
  // the new topic.
  lessonId.value = ids[1]
  await expect.poll(async () => (await topic()).value).toBe(`Thema ${ids[1]}`)
  lessonId.value = ids[0]
  await screen.findByText('Inzwischen gespeichert: Balladen')
  expect((await topic()).value).toBe(`Thema ${ids[0]} und mehr`)
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await expect.poll(() => screen.queryByText(/^Inzwischen gespeichert/)).toBeNull()
})

// Two unsaved things meet here: saving the homework must not disturb the draft of the topic.
it('sets a homework for the next lesson, and shows it at once beside a topic that is still being written', async () => {
  const { screen, user, lessonId, ids, topic, sent, platform } = await openLessons()
  lessonId.value = ids[0]
  await user.type(await topic(), ' und mehr')
  await user.click(screen.getByRole('button', { name: 'Hausaufgabe hinzufügen' }))
  await user.type(await screen.findByRole('textbox', { name: 'Aufgabe' }), 'Die Fabel zu Ende schreiben')
  await screen.findByText(/Nächste Stunde, /)
  await user.click(screen.getByRole('button', { name: 'ändern' }))
  // the days on which the course meets are marked
  await expect.poll(() => document.querySelectorAll('[data-selected] .dots i').length).toBe(1)
  await user.click(screen.getByRole('button', { name: 'Übernehmen' }))
  // The reload of the entry is held, so the homework has to show without waiting for it.
  const release = platform.hold(`/timetables/lessons/${ids[0]}/classbook-entry`)
  // The topic behind the dialog has a save button too; the one of the dialog comes last.
  await user.click(screen.getAllByRole('button', { name: 'Speichern' }).at(-1)!)
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  screen.getByText('Die Fabel zu Ende schreiben')
  release()
  expect((await topic()).value).toBe(`Thema ${ids[0]} und mehr`)
  // The effort was not touched, so the usual 30 minutes are sent.
  expect(sent('POST', '/classbooks/2/homeworks')).toMatchObject([{ effort: 30, course_id: 1000 }])
})

// Two troubles in one go: the next lesson is not known yet when the user saves, and then the
// answer to the request is lost.
it('sets a homework once, for the next lesson, on a line that is slow and breaks', async () => {
  const { screen, user, lessonId, ids, platform, topic, sent } = await openLessons()
  lessonId.value = ids[0]
  await topic()
  // Without the timetable there is no due date, so the save has to wait until `release`.
  const release = platform.hold('/timetables/courses/1000/timetable')
  await user.click(screen.getByRole('button', { name: 'Hausaufgabe hinzufügen' }))
  await user.type(await screen.findByRole('textbox', { name: 'Aufgabe' }), 'Lesen')
  await user.click(screen.getAllByRole('button', { name: 'Speichern' }).at(-1)!)
  // the answer to the first try is lost
  platform.rules.push({ method: 'POST', path: '/classbooks/2/homeworks', status: 0, arrives: true, times: 1 })
  release()
  await expect.poll(() => sent('POST', '/classbooks/2/homeworks')).toHaveLength(1)
  const save = screen.getAllByRole('button', { name: 'Speichern' }).at(-1)!
  await expect.poll(() => save.ariaDisabled).not.toBe('true')
  // The text changes between the tries, so the second one has to find the homework under its old
  // text and then edit it.
  await user.type(screen.getByRole('textbox', { name: 'Aufgabe' }), ' und üben')
  await user.click(save)
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  screen.getByText('Lesen und üben')
  // A single POST in all, due on 8 May: the second save did not create another homework, and the
  // first did not go out with a makeshift date.
  expect(sent('POST', '/classbooks/2/homeworks')).toMatchObject([{ expires_at: expect.stringMatching(/^2024-05-08T/) }])
})

// Unlike the test before, the dialog is closed in between, so the memory of the lost try has to
// outlive the editor.
it('sets a homework once, also when its window was closed after a lost answer', async () => {
  const { screen, user, lessonId, ids, platform, topic, sent } = await openLessons()
  lessonId.value = ids[0]
  await topic()
  const add = () => user.click(screen.getByRole('button', { name: 'Hausaufgabe hinzufügen' }))
  // Looked up anew each time, because the dialog is opened twice and its button is another one
  // then.
  const save = () => screen.getAllByRole('button', { name: 'Speichern' }).at(-1)!
  await add()
  await user.type(await screen.findByRole('textbox', { name: 'Aufgabe' }), 'Lesen')
  platform.rules.push({ method: 'POST', path: '/classbooks/2/homeworks', status: 0, arrives: true, times: 1 })
  await user.click(save())
  await expect.poll(() => sent('POST', '/classbooks/2/homeworks')).toHaveLength(1)
  await expect.poll(() => save().ariaDisabled).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Schließen' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  await add()
  expect(await screen.findByRole('textbox', { name: 'Aufgabe' })).toHaveProperty('value', 'Lesen')
  await user.click(save())
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  // Still the one request from before the window was closed.
  expect(sent('POST', '/classbooks/2/homeworks')).toHaveLength(1)
})

it('sets no homework for a lesson that is cancelled', async () => {
  const { screen, user, lessonId, ids, platform, topic } = await openLessons()
  // `begins_at` is in seconds, while `Date.parse` gives milliseconds.
  const on = (day: string, kind: string | null) => ({ kind, begins_at: Date.parse(`${day}T08:00:00`) / 1000 })
  // The earlier lesson is the cancelled one, so the search has to pass over 8 May and offer 13
  // May.
  const data = { lessons: [on('2024-05-08', 'CANCLED'), on('2024-05-13', null)] }
  const body = { status: 'SUCCESS', data, meta: {} }
  platform.rules.push({ path: '/timetables/courses/1000/timetable', status: 200, body })
  lessonId.value = ids[0]
  await topic()
  await user.click(screen.getByRole('button', { name: 'Hausaufgabe hinzufügen' }))
  await screen.findByText(/Nächste Stunde, 13\.05/)
})

it('lets the other lesson of the day take over topic and absences', async () => {
  const { screen, user, platform, lessonId, told } = await openLessons()
  const [lesson] = platform.timetable.lessons.filter(({ course }) => course.id === 1000)
  // A copy of the lesson one hour later, with an id of its own, makes the two a double lesson.
  const other = { ...lesson!, id: 9999, hour: lesson!.hour + 1 }
  platform.timetable.lessons.push(other)
  const [id, next] = [lesson!, other].map((one) => occurrenceId(one, monday(one.weekday))) as [number, number]
  // The second lesson begins without a topic, so what it has afterwards can only be the copy.
  classbookOf(platform).topics.set(next, [])
  lessonId.value = id
  await screen.findByText('Doppelstunden')
  await user.click(screen.getByRole('button', { name: 'Kopieren: Themen' }))
  await screen.findByText('Übernommen')
  expect(classbookOf(platform).topics.get(next)!.at(-1)!.message).toBe(`Thema ${id}`)
  // The entry reported last is the one that was written to, not the one that is open.
  expect(told.mock.calls.at(-1)![0].lesson_id).toBe(next)
})

// The same view without the right to write: no fields, no buttons to add something, but a way to
// the entries of the course.
it('shows a pupil topic and homework, lets him change neither, and leads him to what he may see of his course', async () => {
  const { screen, user, router, platform, lessonId, ids } = await openLessons('ben')
  lessonId.value = ids[0]
  await screen.findByText(`Thema ${ids[0]}`)
  // what changes meanwhile shows to who comes back
  const topic = { user_id: 7, updated_at: '2024-05-07', message: 'Balladen', fields: {} }
  classbookOf(platform).topics.get(ids[0])!.push(topic)
  // Stands for the user coming back to the tab, which has to load the entry again.
  document.dispatchEvent(new Event('visibilitychange'))
  await screen.findByText('Balladen')
  expect(screen.queryAllByRole('textbox')).toEqual([])
  expect(screen.queryByRole('button', { name: /hinzufügen/ })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Alle Einträge ansehen' }))
  await expect.poll(() => router.currentRoute.value.path).toContain('/overview/courses/details/1000/entries/notices')
})

it('says that there is nothing about a lesson which the class book does not know', async () => {
  const { screen, lessonId } = await openLessons()
  // No lesson of the timetable was turned into this id, so the platform has no entry for it.
  lessonId.value = 1
  await screen.findByText('Für diese Stunde gibt es keinen Eintrag.')
})
