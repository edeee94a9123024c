import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { EntryReply } from '@/api/replies/classbook'
import KivoModal from '@/kit/modals/KivoModal.vue'
import { open } from '@tests/open'
import { occurrenceId } from '../../../../sandbox/records/lesson'
import ClassbookNotice from './ClassbookNotice.vue'

async function openNotice(notice: object = {}) {
  const entry = ref<EntryReply>()
  const [submit, close] = [vi.fn(), vi.fn()]
  const page = () =>
    entry.value &&
    h(KivoModal, { modelValue: true, hideHeader: true }, () =>
      h(ClassbookNotice, { notice, entry: entry.value, onSubmit: submit, onClose: close }),
    )
  const opened = await open(page, { as: 'anna' })
  const lesson = opened.platform.timetable.lessons.find(({ course }) => course.teacher_ids.includes(7))!
  const monday = new Date(2024, 4, 6)
  monday.setDate(monday.getDate() + lesson.weekday - 1)
  entry.value = (await ClassbookApi.getEntriesById(occurrenceId(lesson, monday))).data
  const path = `/classbooks/${entry.value.classbook_id}/notices`
  return { ...opened, entry: entry.value, submit, close, path }
}

it('writes a notice for the whole class, or for some of it', async () => {
  const { screen, user, sent, entry, submit, close, path } = await openNotice()
  await screen.findByText(/\d Uhr/)
  await user.type(await screen.findByRole('textbox'), 'Viele haben ihr Buch vergessen')
  await user.click(await screen.findByRole('radio', { name: 'Material fehlt' }))
  await user.click(await screen.findByRole('button', { name: 'Speichern' }))
  await vi.waitFor(() => expect(close).toHaveBeenCalled())
  const [body] = sent('POST', path) as [Record<string, unknown>]
  expect(body).toMatchObject({ entry_id: entry.id, users: [], grades: entry.grades.map(({ id }) => id) })
  expect(submit).toHaveBeenCalledWith(expect.objectContaining({ message: 'Viele haben ihr Buch vergessen' }))
})

it('finds the students that it is about, and keeps the text meanwhile', async () => {
  const { screen, user, sent, path, router } = await openNotice({ message: 'Buch vergessen' })
  await user.click(await screen.findByRole('button', { name: /hinzufügen/ }))
  const chooser = await screen.findByRole('dialog', { name: /Um wen/ })
  expect(router.currentRoute.value.query).toEqual({ showNoticeUsersModal: 'true' })
  const [first] = await screen.findAllByRole('checkbox')
  await user.click(first!)
  const save = [...chooser.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === 'Speichern')!
  await user.click(save)
  await expect.poll(() => router.currentRoute.value.query).toEqual({})
  await expect.poll(() => screen.queryByRole('dialog', { name: /Um wen/ })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await expect
    .poll(() => sent('POST', path))
    .toMatchObject([{ message: 'Buch vergessen', grades: [], users: [expect.any(Number)] }])
})
