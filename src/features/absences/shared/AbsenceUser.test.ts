/*
 * Checks a lesson's absence view for two students in turn: student 8, whose sandbox absence is
 * moved onto the lesson's day, and student 10, for whom the view offers to enter one.
 */
import { expect, it } from 'vitest'
import { absencesOf } from '../../../../sandbox/records/absence'
import { entryId, occurrenceId } from '../../../../sandbox/records/lesson'
import { open } from '@tests/open'
import AbsenceUser from './AbsenceUser.vue'

it('shows when a student is absent on the day of a lesson, and begins a new absence only without one', async () => {
  const { screen, user, platform, router } = await open(AbsenceUser, { as: 'anna' })
  const lesson = platform.timetable.lessons.find(({ course }) => course.id === 1000)!
  // 3 January 2027 is a Sunday, so adding the weekday gives the lesson's own day: weekday 1
  // becomes 4 January. The date string below relies on a one-digit sum, which holds up to weekday
  // 6.
  const id = occurrenceId(lesson, new Date(2027, 0, 3 + lesson.weekday))
  const { absences } = absencesOf(platform)
  const date = `2027-01-0${3 + lesson.weekday}`
  Object.assign(
    absences.find(({ user_id }) => user_id === 8)!,
    {
      begins_at: `${date} 08:00:00`,
      ends_at: `${date} 13:20:00`,
    },
  )
  const at = `/timetable/users/7/lesson/${id}/entry/${entryId(id)}/absences/user`
  await router.push(`${at}/8`)
  await screen.findByRole('button', { name: /^Ben Keller/ })
  expect(screen.queryByRole('dialog')).toBeNull()

  await router.push(`${at}/10`)
  await user.click(await screen.findByRole('button', { name: 'Abwesenheit eintragen' }))
  await screen.findByRole('button', { name: /^Cem Yilmaz/ })
})
