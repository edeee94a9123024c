import { entryRecord } from '../../../sandbox/records/classbook.ts'
import { holdTime } from '../hold.ts'
import { sandbox, visit, workFor } from '../measures.ts'

const { platform } = sandbox
const anna = platform.person(7)!
const switches = '.absence-item .presence'

/** The largest class of a teacher, in a lesson whose roll is still to be called. */
function largestLesson() {
  const date = new Date(new Date().setHours(0, 0, 0, 0))
  const lessons = [1, 2, 3, 4, 5, 6, 7].flatMap(() => {
    date.setDate(date.getDate() - 1)
    return platform.timetable.lessons
      .filter(({ weekday, course }) => weekday === date.getDay() && course.teacher_ids.includes(anna.id))
      .map((lesson) => entryRecord(platform, lesson, new Date(date), anna))
  })
  const open = lessons.filter(({ meta }) => !meta.is_absence_checked)
  return open.sort((one, other) => other.meta.students_total - one.meta.students_total)[0]!
}

const { id: entry, lesson_id } = largestLesson()
const call = await visit(`/timetable/users/7/lesson/${lesson_id}/entry/${entry}/absences`, 'anna')
// all pages of the list
for (let page = 0; page < 4; page++) {
  await call.evaluate(() => scrollTo(0, document.body.scrollHeight))
  await call.waitForTimeout(300)
}
// what the platform answers comes later and is no part of the tap
platform.rules.push({ method: 'POST', path: `/classbooks/entries/${entry}/*`, delay: 60_000 })

await holdTime('a tap in the roll call of a class, until it shows', 16, (round) =>
  workFor(call, () =>
    call.evaluate(
      ([rows, row]) => {
        const one = document.querySelectorAll<HTMLButtonElement>(rows)[row]!
        if (one.disabled) throw new Error('Nobody can be marked in this lesson.')
        one.click()
      },
      [switches, round] as const,
    ),
  ),
)
platform.rules.length = 0
