/*
 * Checks the summary of an entry's attendance: first which text and button follow from its counts,
 * then that confirming sends one change and reports it to the parent. The first test passes a bare
 * entry, the second a real one from the sandbox.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { ClassbookApi } from '@/api/ClassbookApi'
import type { EntryReply } from '@/api/replies/classbook'
import { open } from '@tests/open'
import { entryId, occurrenceId } from '../../../../sandbox/records/lesson'
import AbsencesInfo from './AbsencesInfo.vue'

const counted = { students_total: 24, students_present: 22, students_absent: 2 }
const can = { 'update-entry-users': 1 }

// Confirming needs counts that nobody has checked yet: without counts there is nothing to confirm,
// and with the check set it is done.
it.each([
  [{}, /Abwesenheiten unvollständig/, false],
  [counted, /22 Anwesend.*2 Fehlend/, true],
  [{ ...counted, is_absence_checked: true }, /22 Anwesend.*2 Fehlend/, false],
])('tells of %o, and lets the teacher confirm what is open', async (meta, text, canConfirm) => {
  const { screen } = await open(() => h(AbsencesInfo, { entry: { id: 1, can, meta } }))
  await screen.findByRole('button', { name: text })
  expect(Boolean(screen.queryByRole('button', { name: 'Bestätigen' }))).toBe(canConfirm)
})

it('confirms that the others are there', async () => {
  const update = vi.fn()
  const entry = ref<EntryReply>()
  // Renders nothing until the entry is set, as it is fetched only after the page is open.
  const page = () => entry.value && h(AbsencesInfo, { entry: entry.value, onUpdateEntry: update })
  const { screen, user, platform, sent } = await open(page, { as: 'anna' })
  const lesson = platform.timetable.lessons.find(({ course }) => course.teacher_ids.includes(7))!
  const monday = new Date(2024, 4, 6)
  // 6 May 2024 is a Monday, so weekday 3 gives 6 + 3 - 1, the 8th.
  monday.setDate(monday.getDate() + lesson.weekday - 1)
  const { data } = await ClassbookApi.getEntriesById(entryId(occurrenceId(lesson, monday)))
  // Replacing the whole meta drops any earlier check, which would hide the button.
  entry.value = { ...data, can, meta: counted }
  await user.click(await screen.findByRole('button', { name: 'Bestätigen' }))
  await vi.waitFor(() => expect(update).toHaveBeenCalled())
  expect(sent('PUT', `/classbooks/entries/${data.id}`)).toEqual([{ is_absence_checked: true }])
})
