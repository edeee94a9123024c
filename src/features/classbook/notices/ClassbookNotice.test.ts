/*
 * Drives the NoticeEditor through its visible controls and checks which requests reach a simulated
 * platform. The tests start with openNotice, which prepares two lessons but leaves the editor
 * closed until show is called. Rules pushed to the platform beforehand decide which answers fail,
 * get lost or carry special data, and sent gives the bodies that went out. Drafts outlive a closed
 * editor, so several tests close and reopen it to see what comes back.
 */
import { within } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { EntryReply, NoticeReply } from '@/api/replies/classbook'
import { open } from '@tests/open'
import { entryId, occurrenceId } from '../../../../sandbox/records/lesson'
import NoticeEditor from './NoticeEditor.vue'

/** Lessons of Anna, who teaches German. */
async function openNotice(notice: Partial<NoticeReply> = {}) {
  const entry = ref<EntryReply>()
  const isOpen = ref(false)
  const submit = vi.fn()
  // While isOpen is false nothing is rendered, so closing removes the editor and the next show
  // sets up a new one, which has to read its draft again.
  const page = () =>
    isOpen.value &&
    h(NoticeEditor, {
      modelValue: true,
      notice,
      entry: entry.value!,
      onSubmit: submit,
      'onUpdate:modelValue': () => (isOpen.value = false),
    })
  const opened = await open(page, { as: 'anna' })
  const lessons = opened.platform.timetable.lessons.filter(({ course }) => course.teacher_ids.includes(7))
  const entries = await Promise.all(
    lessons.slice(0, 2).map(async (lesson) => {
      // Months count from 0, so 4 is May. 5 May 2024 was a Sunday: weekday 1 gives Monday, 6 May.
      const day = new Date(2024, 4, 5 + lesson.weekday)
      return (await ClassbookApi.getEntriesById(entryId(occurrenceId(lesson, day)))).data
    }),
  )
  // Both refs change before Vue renders again, so the editor never starts without its lesson.
  const show = (lesson: EntryReply) => {
    entry.value = lesson
    isOpen.value = true
  }
  const path = `/classbooks/${entries[0]!.classbook_id}/notices`
  return { ...opened, entries: entries as [EntryReply, EntryReply], show, isOpen, submit, path }
}

const saved = { name: 'Speichern' }

it('writes a notice for the whole class, and keeps what was typed before the categories came', async () => {
  const { screen, user, sent, entries, show, isOpen, submit, path, platform } = await openNotice()
  // The hold has to be there before show, because the editor asks for the categories as soon as it
  // is set up.
  const release = platform.hold(`${path}/categories`)
  show(entries[0])
  await user.type(await screen.findByRole('textbox'), 'Viele haben ihr Buch vergessen')
  // Held categories have neither arrived nor failed, so canSave stays false although a text is
  // there.
  expect(screen.getByRole<HTMLButtonElement>('button', saved).disabled).toBe(true)
  release()
  await user.click(await screen.findByRole('radio', { name: 'Material fehlt' }))
  // the answer to the first try is lost
  platform.rules.push({ method: 'POST', path, status: 0, arrives: true, times: 1 })
  const save = screen.getByRole('button', saved)
  await user.click(save)
  await expect.poll(() => sent('POST', path)).toHaveLength(1)
  // The first try has to be over before the editor is closed, or the reopening would run into a
  // request still on its way.
  await expect.poll(() => save.ariaDisabled).toBeNull()
  // what was typed waits at its lesson
  await user.click(screen.getByRole('button', { name: 'Schließen' }))
  await expect.poll(() => screen.queryByRole('textbox')).toBeNull()
  show(entries[0])
  await screen.findByRole('textbox')
  await user.click(screen.getByRole('button', saved))
  await expect.poll(() => isOpen.value).toBe(false)
  // The second save closes the editor without another POST: the list still has the one body from
  // the first try, whose answer was lost.
  const [body, ...again] = sent('POST', path) as Record<string, unknown>[]
  expect(again).toEqual([])
  // With nobody chosen the notice goes to all grades of the lesson, and users is empty.
  expect(body).toMatchObject({ entry_id: entries[0].id, users: [], grades: entries[0].grades.map(({ id }) => id) })
  expect(submit).toHaveBeenCalledWith(expect.objectContaining({ message: 'Viele haben ihr Buch vergessen' }))
})

it('leaves it to the platform whether a notice needs a text beside its category', async () => {
  const { screen, user, sent, entries, show, path } = await openNotice()
  show(entries[0])
  const save = await screen.findByRole<HTMLButtonElement>('button', saved)
  // No text is needed for this: canSave waits for the lesson and the categories only, and the
  // first category is preset for a new notice.
  await expect.poll(() => save.disabled).toBe(false)
  await user.click(save)
  await expect.poll(() => sent('POST', path)).toHaveLength(1)
  // An empty message is left out of the body, not sent as an empty text.
  expect(sent('POST', path)[0]).not.toHaveProperty('message')
})

it('writes the same words a second time into a lesson, also when the platform has failed at first', async () => {
  const { screen, user, sent, entries, show, isOpen, path, platform } = await openNotice()
  // Used for both notices, so that the second has the same words, lesson and category as the
  // first.
  const write = async () => {
    show(entries[0])
    await user.type(await screen.findByRole('textbox'), 'Stört')
    const save = screen.getByRole<HTMLButtonElement>('button', saved)
    await expect.poll(() => save.disabled).toBe(false)
    await user.click(save)
    return save
  }
  await write()
  await expect.poll(() => isOpen.value).toBe(false)
  // Pushed after the first notice is through, so the single failure hits the second one.
  platform.rules.push({ method: 'POST', path, status: 503, times: 1 })
  const save = await write()
  await expect.poll(() => save.ariaDisabled).not.toBe('true')
  await user.click(save)
  await expect.poll(() => isOpen.value).toBe(false)
  // One for the first notice, one that got the 503 and one for its repetition. Unlike a lost
  // answer, a 503 leads to a new POST.
  expect(sent('POST', path)).toHaveLength(3)
})

it('writes the same words about somebody else, and leaves those that arrived without an answer as they are', async () => {
  const { screen, user, sent, entries, show, isOpen, path, platform } = await openNotice({ message: 'Buch vergessen' })
  // Chooses exactly one student by position in the list, then saves and hands back the button so
  // that the caller can wait for it.
  async function about(index: number) {
    show(entries[0])
    await user.click(await screen.findByRole('button', { name: /hinzufügen|bearbeiten/ }))
    const chooser = await screen.findByRole('dialog', { name: /Um wen/ })
    await screen.findAllByRole('checkbox')
    // On the second call the draft still has the student chosen before. Without clearing the boxes
    // the notice would be about both.
    for (const box of screen.queryAllByRole('checkbox', { checked: true })) await user.click(box)
    await user.click(screen.getAllByRole('checkbox')[index]!)
    await user.click(within(chooser).getByRole('button', saved))
    // The chooser has a save button of the same name, and getByRole throws when it finds two.
    await expect.poll(() => screen.queryByRole('dialog', { name: /Um wen/ })).toBeNull()
    const save = screen.getByRole('button', saved)
    await user.click(save)
    return save
  }
  platform.rules.push({ method: 'POST', path, status: 0, arrives: true, times: 1 })
  const save = await about(0)
  await expect.poll(() => sent('POST', path)).toHaveLength(1)
  await expect.poll(() => save.ariaDisabled).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Schließen' }))
  await expect.poll(() => isOpen.value).toBe(false)
  await about(1)
  await expect.poll(() => isOpen.value).toBe(false)
  // Another student makes it another notice: it gets its own POST, and no PUT turns the first one
  // into it.
  expect(sent('POST', path)).toHaveLength(2)
  expect(platform.received.filter(({ method }) => method === 'PUT')).toEqual([])
})

it('finds the students that it is about, and keeps the text meanwhile', async () => {
  const { screen, user, sent, entries, show, path, router } = await openNotice({ message: 'Buch vergessen' })
  show(entries[0])
  await user.click(await screen.findByRole('button', { name: /hinzufügen/ }))
  const chooser = await screen.findByRole('dialog', { name: /Um wen/ })
  // A new notice has no id, so the address carries the flag alone, without noticeId.
  expect(router.currentRoute.value.query).toEqual({ showNoticeUsersModal: 'true' })
  const [first] = await screen.findAllByRole('checkbox')
  await user.click(first!)
  await user.click(
    [...chooser.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === 'Speichern')!,
  )
  await expect.poll(() => router.currentRoute.value.query).toEqual({})
  await expect.poll(() => screen.queryByRole('dialog', { name: /Um wen/ })).toBeNull()
  await user.click(screen.getByRole('button', saved))
  // As soon as somebody is chosen the grades are empty: a notice goes either to the classes or to
  // single students.
  await expect
    .poll(() => sent('POST', path))
    .toMatchObject([{ message: 'Buch vergessen', grades: [], users: [expect.any(Number)] }])
})

it('changes a notice of another lesson of the day for the class of that one', async () => {
  const notice: Partial<NoticeReply> = { id: 5, classbook_id: 2, message: 'Laut', occurred_at: '2024-05-06 08:10:00' }
  const { screen, user, sent, entries, show, path, platform } = await openNotice(notice)
  const [own, shown] = entries
  const grades = own.grades.map(({ id }) => id)
  // If both lessons had the same classes, the last check would pass whichever lesson the editor
  // took them from.
  expect(shown.grades.map(({ id }) => id)).not.toEqual(grades)
  // The ids are known only after openNotice. The editor gets this same object and reads it when it
  // is set up, so the change must come before show.
  notice.entry_id = own.id
  platform.rules.push({ method: 'PUT', path: `${path}/5`, status: 200, body: { data: notice } })
  show(shown)
  const save = await screen.findByRole<HTMLButtonElement>('button', saved)
  await expect.poll(() => save.disabled).toBe(false)
  await user.click(save)
  // The lesson handed over is not the one in entry_id, so the editor fetches that one and takes
  // the grades from it.
  await expect.poll(() => sent('PUT', `${path}/5`)).toMatchObject([{ entry_id: own.id, grades }])
})

it('keeps an unfinished notice at its lesson, and shows it in no other', async () => {
  const { screen, user, entries, show, isOpen } = await openNotice()
  const text = async () => (await screen.findByRole<HTMLTextAreaElement>('textbox')).value
  show(entries[0])
  await user.type(await screen.findByRole('textbox'), 'Hat vorgelesen')
  isOpen.value = false
  // The old text field has to be gone first, or the next search could find it and read its value.
  await expect.poll(() => screen.queryByRole('textbox')).toBeNull()
  show(entries[1])
  // Both drafts have the part "notice", so only the lesson's id keeps them apart.
  expect(await text()).toBe('')
  isOpen.value = false
  await expect.poll(() => screen.queryByRole('textbox')).toBeNull()
  show(entries[0])
  expect(await text()).toBe('Hat vorgelesen')
})

const person = (id: number) => ({ id, type: 'STUDENT', meta: { displayname: `Kind ${id}` } }) as never
const version = (updated_at: string, ids: number[]) => ({ updated_at, message: 'x', users: ids.map(person) })

it.each([
  ['all whom it is about, also those that its list leaves out', 1, [8, 9, 10]],
  ['nobody when the others cannot be known', 0, undefined],
])('sends with a change %s', async (_, right, users) => {
  // The list names one person while users_count says 3, so the editor takes the list as short and
  // needs the history, for which view-history decides.
  const notice = {
    id: 5,
    classbook_id: 2,
    message: 'Handy bentuzt',
    category_uuid: 'own',
    users: [person(8)],
    occurred_at: '2024-05-06 08:10:00',
    meta: { users_count: 3 },
    can: { update: 1, 'view-history': right },
  }
  const opened = await openNotice(notice)
  const { screen, user, platform, path, sent, entries, show } = opened
  const history = [version('2024-05-06 08:10:00', [8]), version('2024-05-06 08:12:00', [8, 9, 10])]
  const body = (data: unknown) => ({ status: 'SUCCESS', data, meta: {} })
  // The failed categories must not block saving: canSave accepts a failure too, and the notice
  // keeps its category "own".
  platform.rules.push(
    { path: `${path}/5/history`, status: 200, body: body(history) },
    { path: `${path}/categories`, status: 500 },
    { path: `${path}/5`, status: 200, body: body(notice) },
  )
  show(entries[0])
  const save = await screen.findByRole<HTMLButtonElement>('button', saved)
  // Without the right to the history a save would drop the two unnamed people, so the button stays
  // disabled and there is no request to check.
  if (!users) {
    await screen.findByText(/betrifft noch andere/)
    expect(save.disabled).toBe(true)
    return
  }
  // Kind 10 occurs only in the later version, so its name shows that the history has arrived.
  await screen.findByText('Kind 10')
  await expect.poll(() => save.disabled).toBe(false)
  await user.click(save)
  await expect.poll(() => sent('PUT', `${path}/5`)).toMatchObject([{ users, grades: [], category_uuid: 'own' }])
})
