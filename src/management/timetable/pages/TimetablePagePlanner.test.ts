/*
 * Works the weekly plan of a class by dragging, clicking and using the lesson editor, with the
 * platform simulated. The models change at once and are compared directly, whereas the drawn cells
 * and the requests follow later and are polled. Most tests take the first lesson of the first
 * class and put it into the state they need through the model. With the calendar view on, a lesson
 * carries a list of dates, and an action on the plan concerns just the date in the week shown, so
 * one lesson may split into two.
 */
import { fireEvent } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { RouterView } from 'vue-router'
import KivoNotifications from '@/app/notices/KivoNotifications.vue'
import { errorReporter } from '@/core/notices/errorReporter'
import { dayjs } from '@/core/utils/dates'
import { courses } from '@/models/timetable/courses'
import { grades } from '@/models/timetable/grades'
import { bookablesOf, gradesOf, lessons, lessonsOfGrade, teachersOf, type Lesson } from '@/models/timetable/lessons'
import { subjects } from '@/models/timetable/subjects'
import { teachers } from '@/models/timetable/teachers'
import { times } from '@/models/timetable/times'
import { timetable_meta } from '@/models/timetable/timetableMeta'
import { useManagementStore } from '@/store/management'
import { loaded } from '@tests/loadPage'
import { open } from '@tests/open'
import { uuid } from '../../../../sandbox/records/uuid'

/**
 * The same Monday as the start date in the address that `openPlanner` visits; the week on the page
 * and the dates made here depend on it.
 */
const monday = dayjs('2027-01-11')
/**
 * Weekdays count from 1 for Monday, and weeks from the one shown. `dayOf(3, 1)` is 2 + 7 = 9 days
 * later, 20 January 2027, as seconds at midnight.
 */
const dayOf = (weekday: number, week = 0) => monday.add(weekday - 1 + 7 * week, 'day').unix()
/**
 * More than one slide can be in the document, so cells and places are looked up in the active one.
 */
const page = () => document.querySelector('.active-slide')!
/**
 * A lesson can have several cells, whose ids go on after a dash. The pattern ends at the dash or
 * at the end, so that lesson 5 does not find the cells of lesson 51.
 */
const cellsOf = ({ id }: Pick<Lesson, 'id'>) =>
  [...page().querySelectorAll('.planned-lesson')].filter((cell) =>
    new RegExp(`^lesson-drag${id}(-|$)`).test(cell.id),
  ) as HTMLElement[]

/** in which courses are looked for */
async function waitForField(): Promise<HTMLElement> {
  const field = () => document.querySelector<HTMLElement>('.lesson-editor [role=combobox]')
  await expect.poll(field).not.toBeNull()
  return field()!
}

/** Opens the plan of the first class. With dates, each week is planned by itself. */
async function openPlanner({ isDated = false } = {}) {
  const at = `/management/${uuid('school', 3)}/timetable/grades/0?startDate=2027-01-11`
  const opened = await open({ render: () => [h(RouterView), h(KivoNotifications)] }, { as: 'ada', at })
  const { screen, user, sent } = opened
  await expect.poll(() => document.querySelectorAll('.planned-lesson').length).toBeGreaterThan(20)
  // Switched on in the model only after the plan has been drawn, so no request is sent for it.
  if (isDated) timetable_meta.update(() => true, { calendar_view: true })
  /** a free place */
  const slot = (weekday: number, hour: number) => {
    // The id of a place is made of the weekday and the seconds of its period, so the hour is
    // translated first. The hour must exist; a place that is not drawn gives null.
    const { time_begins_at, time_ends_at } = times.all().find((time) => time.hour === hour)!
    return page().querySelector<HTMLElement>(`[id="slot-${weekday}-${time_begins_at}-${time_ends_at}"]`)
  }
  return {
    ...opened,
    slot,
    pushed: (entity: string) => sent('POST', `/timetables/editor/push/${entity}`) as Record<string, unknown>[],
    // quicker than by role, with so many lessons
    press: async (name: string) => user.click(await screen.findByText(name, { selector: 'button' })),
    choose: async (name: string) => {
      const field = await waitForField()
      await user.click(field)
      const options = () => [...document.querySelectorAll('[role=option]')]
      // The list is filled after the click, so the first option has to be there before one is
      // picked by its exact text.
      await expect.poll(() => options().length).toBeGreaterThan(0)
      await user.click(options().find(({ textContent }) => textContent?.trim() === name)!)
      // The list stays open after a choice and would cover what is pressed next.
      await user.keyboard('{Escape}')
    },
    // Alt counts at the start of the drag, as the drop is sent without it. All three events run in
    // one go, so the model can be checked right after the call.
    drag: (from: Element, to: Element, { altKey = false } = {}) => {
      // this browser has no drag events of its own
      from.dispatchEvent(new MouseEvent('dragstart', { altKey }))
      fireEvent.drop(to)
      fireEvent.dragEnd(from)
    },
  }
}
/**
 * Reads the model anew on each call, so lessons made or removed in between are included.
 */
const own = () => lessonsOfGrade(grades.all()[0]!)

it('moves a lesson to a free place, copies it with the Alt key, and lets no course meet itself', async () => {
  const { screen, slot, drag, pushed } = await openPlanner()
  const lesson = own()[0]!
  const count = own().length
  drag(cellsOf(lesson)[0]!, slot(2, 7)!)
  const period = times.all().find(({ hour }) => hour === 7)!
  // Without the calendar view a lesson belongs to every week, hence no date and an empty list of
  // dates.
  const place = { day: 2, hour: 7, time_id: period.id, time_begins_at: period.time_begins_at, date: null, dates: [] }
  expect(lessons.find(lesson.id)).toMatchObject(place)
  // The cell at the old place has to be gone before the next drag, which would otherwise start
  // from an element no longer on the page.
  await expect.poll(() => cellsOf(lesson)).toHaveLength(1)
  drag(cellsOf(lesson)[0]!, slot(3, 7)!, { altKey: true })
  expect(own()).toHaveLength(count + 1)
  expect(lessons.find(lesson.id)).toMatchObject(place)
  const copy = own().find(({ id, day, hour }) => id !== lesson.id && day === 3 && hour === 7)!
  expect(gradesOf(copy)).toEqual(gradesOf(lesson))

  await expect.poll(() => cellsOf(copy)).toHaveLength(1)
  // Dropped on the lesson that is there already, the copy of the same course, and not on a free
  // place.
  drag(cellsOf(lesson)[0]!, cellsOf(copy)[0]!.closest('.group')!)
  await screen.findByText('Der Kurs hat zu dieser Zeit schon eine Stunde.')
  // what comes from outside changes nothing
  fireEvent.drop(slot(4, 7)!)
  // One push for the move and one for the copy. Neither the refused drop nor the one without a
  // drag adds any.
  await expect.poll(() => pushed('lessons')).toHaveLength(2)
})

it('moves only the one date that was dragged, where each week is planned by itself', async () => {
  const { slot, drag } = await openPlanner({ isDated: true })
  const lesson = own()[0]!
  const weekday = lesson.day!
  // The week before, the week shown and two after it. For a Monday these are 4, 11, 18 and 25
  // January.
  const dates = [-1, 0, 1, 2].map((week) => dayOf(weekday, week))
  // The single `date` is the first of the list and not the one on the page, so a drag that went by
  // it would move the wrong week.
  lessons.update(lesson.id, { dates, date: dates[0]! })
  await expect.poll(() => cellsOf(lesson)).toHaveLength(1)
  // The next weekday, with Friday going on to Monday: 1 gives 2, and 5 gives 1.
  const other = (weekday % 5) + 1
  drag(cellsOf(lesson)[0]!, slot(other, 7)!)
  // The second date, the one that was shown, has left the series; day and the other dates are as
  // before. It lives on in a lesson of its own with another id.
  expect(lessons.find(lesson.id)).toMatchObject({ day: weekday, dates: [dates[0], dates[2], dates[3]] })
  const moved = own().filter(({ date }) => date === dayOf(other))
  expect(moved).toMatchObject([{ day: other, hour: 7, dates: [dayOf(other)] }])
  expect(moved[0]!.id).not.toBe(lesson.id)

  // the one with a single date moves as a whole
  await expect.poll(() => cellsOf(moved[0]!)).toHaveLength(1)
  drag(cellsOf(moved[0]!)[0]!, slot(other, 8)!)
  // Found under the same id, so nothing was split off this time.
  expect(lessons.find(moved[0]!.id)).toMatchObject({ hour: 8, dates: [dayOf(other)] })
})

it('changes and deletes only the date that is open, where each week is planned by itself', async () => {
  const { screen, user, press, pushed, sent } = await openPlanner({ isDated: true })
  const lesson = own()[0]!
  const weekday = lesson.day!
  const dates = [-1, 0, 1, 2].map((week) => dayOf(weekday, week))
  lessons.update(lesson.id, { dates, date: dates[0]! })
  const [room] = bookablesOf(lesson)
  await expect.poll(() => cellsOf(lesson)).toHaveLength(1)
  await user.click(cellsOf(lesson)[0]!)
  // Takes the room away in the editor. This is the change that must reach the open date and no
  // other.
  await user.click(await screen.findByText(`Löschen ${room!.shortcut}`))
  await press('Stunde speichern')
  const others = [dates[0], dates[2], dates[3]]
  expect(lessons.find(lesson.id)).toMatchObject({ dates: others })
  expect(bookablesOf(lesson)).toEqual([room])
  // The change is kept in a new lesson of the same course. The old one goes on with its three
  // other dates and still has its room.
  const changed = own().find(({ id, course_id, date }) => id !== lesson.id && course_id === lesson.course_id && date)!
  expect(changed).toMatchObject({ date: dates[1], dates: [dates[1]], day: weekday, time_id: lesson.time_id })
  expect(bookablesOf(changed)).toEqual([])
  await expect.poll(() => pushed('lessons')).toHaveLength(2)

  // Puts the full series back, so that deleting starts from the same four dates as changing did.
  lessons.update(lesson.id, { dates, date: dates[0]! })
  await expect.poll(() => cellsOf(lesson)).toHaveLength(1)
  await user.click(cellsOf(lesson)[0]!)
  const remove = () => document.querySelector<HTMLElement>('.lesson-editor .delete')!
  await expect.poll(remove).not.toBeNull()
  await user.click(remove())
  expect(lessons.find(lesson.id)).toMatchObject({ dates: others })
  // Two pushes came from the change and one comes from deleting. A series that loses one date is
  // stored again with the rest and not removed, so no pop is sent.
  await expect.poll(() => pushed('lessons')).toHaveLength(3)
  expect(sent('POST', '/timetables/editor/pop/lessons')).toEqual([])
})

it('gives an opened lesson another teacher, at the time that it has', async () => {
  const { screen, user, press, choose, pushed } = await openPlanner({ isDated: true })
  const lesson = own()[0]!
  const date = dayOf(lesson.day!)
  // One date only, so the change concerns the whole lesson and it keeps its id.
  lessons.update(lesson.id, { date, dates: [date] })
  await expect.poll(() => cellsOf(lesson)).toHaveLength(1)
  await user.click(cellsOf(lesson)[0]!)
  await user.click(await screen.findByText('Kurs ändern', { selector: '.change' }))
  const [before] = teachersOf(lesson)
  const joining = teachers.all().find(({ shortcut }) => shortcut === 'WEB')!
  await choose('WEB')
  await screen.findByText('Teamteaching Kurs erstellen')
  await user.click(document.querySelector('.unit-preview')!)
  await press('Stunde speichern')
  // The new teacher joins the one who was there, because the preview of the course with both was
  // chosen.
  expect(teachersOf(lesson)).toEqual([before, joining])
  expect(lessons.find(lesson.id)).toMatchObject({ date, dates: [date], day: lesson.day, time_id: lesson.time_id })
  expect(courses.find(lesson.course_id)!.teachers_pivot).toHaveLength(2)
  // the planner knows no lesson before its course
  await expect.poll(() => pushed('lessons')).toMatchObject([{ id: lesson.id, date }])
  // Needs no polling: the course goes out before its lesson, and the lesson has arrived.
  expect(pushed('courses')).toHaveLength(1)
})

it('makes a course of one subject only, and deletes a lesson that has lost its own', async () => {
  const { screen, user, slot, press, choose, sent } = await openPlanner()
  // Put into the model only, with ids that are easy to look up afterwards.
  subjects.insert({ id: 'x', shortcut: 'SCHACH', name: 'Schach' })
  subjects.insert({ id: 'y', shortcut: 'YOGA', name: 'Yoga' })
  await user.click(slot(1, 7)!.querySelector('button')!)
  await choose('SCHACH')
  await choose('YOGA')
  await press('Kurs anlegen')
  await screen.findByText(/Ein Kurs hat nur ein Fach/)
  await user.click(screen.getByText('Löschen YOGA'))
  await press('Kurs anlegen')
  // A double click must not plan the lesson twice; the comparison below allows exactly one.
  await user.dblClick(screen.getByText('Stunde speichern', { selector: 'button' }))
  const created = courses.where('subject_id', 'x')
  expect(created).toMatchObject([{ color: 'blue', grades_pivot: [{ grade_id: grades.all()[0]!.id }] }])
  expect(lessons.where('course_id', created[0]!.id)).toMatchObject([{ day: 1, hour: 7 }])
  const lesson = lessons.where('course_id', created[0]!.id)[0]!

  // Removes the course from the model without its lessons, which leaves a lesson pointing at
  // nothing. The plan still has to draw it, so that it can be opened and deleted.
  courses.delete(created[0]!.id)
  await expect.poll(() => cellsOf(lesson)).toHaveLength(1)
  await user.click(cellsOf(lesson)[0]!)
  await press('Stunde löschen')
  expect(lessons.find(lesson.id)).toBeUndefined()
  await expect.poll(() => sent('POST', '/timetables/editor/pop/lessons')).toHaveLength(1)
})

it('opens the editor beside a lesson when another is added at its time', async () => {
  const report = vi.spyOn(errorReporter, 'throwError').mockReturnValue()
  const { user } = await openPlanner()
  await user.click(cellsOf(own()[0]!)[0]!.querySelector('.further')!)
  await waitForField()
  expect(document.querySelector('.editor-popover')).not.toBeNull()
  expect(report).not.toHaveBeenCalled()
})

it('refuses a lesson whose date is another weekday, and tells us', async () => {
  const report = vi.spyOn(errorReporter, 'throwError').mockReturnValue()
  const { screen, user, press, pushed } = await openPlanner({ isDated: true })
  const lesson = own()[0]!
  // Sets the date one weekday further while `day` stays. A Monday lesson gets Tuesday, 12 January,
  // and so contradicts itself.
  const date = dayOf((lesson.day! % 5) + 1)
  lessons.update(lesson.id, { date, dates: [date] })
  await expect.poll(() => cellsOf(lesson)).toHaveLength(1)
  await user.click(cellsOf(lesson)[0]!)
  await press('Stunde speichern')
  await screen.findByText(/Datum und Wochentag passen nicht zusammen/)
  expect(report).toHaveBeenCalledExactlyOnceWith('tt-planner: lesson date is on a different day')
  // The course has been sent by then, so a lesson that was going to follow it would not be far.
  // None may be.
  await expect.poll(() => pushed('courses')).toHaveLength(1)
  expect(pushed('lessons')).toEqual([])
})

it('loads the page anew after the first timetable of a school, once the platform has all of it', async () => {
  const { press, sent, platform } = await openPlanner()
  const store = useManagementStore()
  // A school without an active school year counts as one that has not published a timetable yet,
  // and this is the case in which the page is loaded anew.
  store.change({ timetable: { ...store.school!.timetable!, active_schoolyear_id: null } })
  // The first attempt is refused and must not load the page.
  platform.rules.push({ path: '/timetables/editor/publish', status: 422, times: 1 })
  await press('Stundenplan veröffentlichen')
  await expect.poll(() => sent('POST', '/timetables/editor/publish')).toHaveLength(1)
  // Not awaited, so the removal is still under way when publishing is pressed. Loading the page
  // before it has arrived would lose it.
  void lessons.deleteAndPush(own()[0]!)
  await press('Stundenplan veröffentlichen')
  // Exactly one load, though publishing was pressed twice: the refused attempt caused none.
  await expect.poll(() => loaded).toEqual([location.href])
  expect(sent('POST', '/timetables/editor/publish')).toHaveLength(2)
  expect(sent('POST', '/timetables/editor/pop/lessons')).toHaveLength(1)
})
