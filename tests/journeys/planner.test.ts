/*
 * Drives the timetable editor of a school as Ada, through accessible names that hold subject, day
 * and time. The first journey is one long chain in which later steps use the lesson left by
 * earlier ones: a music lesson is entered, shared, moved, copied and doubled, then published and
 * looked up by Ben. The second starts from a failed load on the default viewport and ends at a
 * new, empty plan.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { schoolYearStart } from '../../sandbox/records/school.ts'
import { uuid } from '../../sandbox/records/uuid.ts'
import { expectErrors, expectNoBarriers, sandbox, signIn } from '../support/journey.ts'

const planner = `/management/${uuid('school', 3)}/timetable/grades/0`
const free = (page: Page, time: string) => page.getByRole('button', { name: `Stunde eintragen: ${time}` })
/** It takes the press for the button inside. */
const lesson = (page: Page, subject: string, time: string) =>
  page.locator('.planned-lesson', { has: page.getByRole('button', { name: new RegExp(`^${subject} .*${time}`) }) })
const dialog = (page: Page) => page.getByRole('dialog', { name: 'Kurs wählen' })
/**
 * Presses Enter on the button instead of clicking it, so it works even where something lies over
 * the button.
 */
const save = (page: Page) => page.getByRole('button', { name: 'Stunde speichern' }).press('Enter')

it('lets a school plan a week by mouse and by keyboard, and shows it to a class once it is published', async () => {
  const [ada, ben] = await signIn('ada', 'ben')
  await ada.setViewportSize({ width: 1280, height: 900 })
  await ada.goto(planner)
  await lesson(ada, 'D', 'Montag').first().waitFor()
  // The first key goes to the combobox itself and the next to whatever then has the focus, so
  // typing 7b also checks that the focus stays with the search.
  await ada.getByRole('combobox', { name: 'Stundenplan von' }).press('7')
  await ada.keyboard.type('b')
  await ada.keyboard.press('Enter')
  await ada.getByRole('combobox', { name: 'Stundenplan von' }).getByText('7b').waitFor()
  await expectNoBarriers(ada)

  // by keyboard: the subject, its course, and the room that it has
  await free(ada, 'Freitag 14:00').press('Enter')
  await dialog(ada).waitFor()
  await expectNoBarriers(ada)
  await ada.keyboard.type('MU')
  await ada.keyboard.press('Enter')
  // Escape has to close no more than the open list, since the Tab and Enter that follow still work
  // in the dialog.
  await ada.keyboard.press('Escape')
  await expectNoBarriers(ada)
  await ada.keyboard.press('Tab')
  await ada.keyboard.press('Enter')
  await ada.getByRole('combobox', { name: 'Raum' }).waitFor()
  await expectNoBarriers(ada)
  await save(ada)
  const music = lesson(ada, 'MU', 'Freitag 14:00')
  // After saving, the focus has to come back to the cell of the new lesson. The Enter further down
  // goes to the focused element, so without this wait it could land elsewhere.
  await expect
    .poll(() =>
      music
        .getByRole('button')
        .first()
        .evaluate((cell) => cell === document.activeElement),
    )
    .toBe(true)

  // a second teacher joins the first
  await ada.keyboard.press('Enter')
  await ada.getByRole('button', { name: 'Kurs ändern', exact: true }).click()
  await ada.getByRole('combobox', { name: /^Fach/ }).press('W')
  await ada.keyboard.type('EB')
  await ada.keyboard.press('Enter')
  await ada.keyboard.press('Escape')
  await ada.getByRole('heading', { name: 'Teamteaching Kurs erstellen' }).waitFor()
  // The course wanted here names both subject and second teacher, so MU alone does not match it.
  await dialog(ada)
    .getByRole('button', { name: /^MU .*WEB/ })
    .click()
  await save(ada)
  await music.getByText(/WEB/).waitFor()

  // and a second room, after which the list does not cover the button
  await music.click()
  await ada.getByRole('combobox', { name: 'Raum' }).click()
  await ada.getByRole('option', { name: '205', exact: true }).click()
  // A real click, unlike the save helper, fails when another element covers the button.
  await ada.getByRole('button', { name: 'Stunde speichern' }).click()
  await music.getByText(/205/).waitFor()

  // by mouse, to another day; and with the Alt key a copy
  await music.dragTo(free(ada, 'Donnerstag 14:50'))
  const moved = lesson(ada, 'MU', 'Donnerstag 14:50')
  await moved.waitFor()
  // The old place being free again shows that the lesson was moved and not copied.
  await free(ada, 'Freitag 14:00').waitFor()
  // Alt has to be down through the whole drag and is let go only after the drop.
  await ada.keyboard.down('Alt')
  await moved.dragTo(free(ada, 'Dienstag 14:50'))
  await ada.keyboard.up('Alt')
  await lesson(ada, 'MU', 'Dienstag 14:50').waitFor()
  // The source is still there after the copy, and there once.
  expect(await moved.count()).toBe(1)

  // two courses at the same time
  await moved.hover()
  await moved.getByRole('button', { name: 'Kurs wählen' }).click()
  await dialog(ada).getByRole('button', { name: /^KU / }).click()
  await expectNoBarriers(ada)
  await save(ada)
  await lesson(ada, 'KU', 'Donnerstag 14:50').waitFor()
  await ada.getByRole('button', { name: 'Stundenplan veröffentlichen' }).click()
  await ada.getByText('Der Stundenplan ist veröffentlicht.').waitFor()

  // Ben opens a fixed day in January, and the lessons are then looked for by weekday and time.
  await ben.goto(`/timetable?startDate=${schoolYearStart(1)}-01-18`)
  // the weeks beside this one have the same lessons
  const week = ben.locator('.active-slide')
  await week.getByRole('button', { name: /^MU .*WEB.*Donnerstag 14:50/ }).waitFor()
  await week.getByRole('button', { name: /^KU .*Donnerstag 14:50/ }).waitFor()
})

it('shows the plan on a phone, and what to do when there is none', async () => {
  expectErrors(/status of 500/)
  const [ada] = await signIn('ada')
  // The rule is used up after one answer, so the first load fails and the button for loading again
  // gets through.
  sandbox.platform.rules.push({ path: '/timetables/editor/current', status: 500, times: 1 })
  await ada.goto(planner)
  await ada.getByRole('heading', { name: 'Das konnten wir nicht laden' }).waitFor()
  await expectNoBarriers(ada)
  await ada.getByRole('button', { name: 'Neu laden' }).click()
  await free(ada, 'Freitag 14:00').click()
  await dialog(ada).getByRole('button', { name: /^MU / }).waitFor()
  await expectNoBarriers(ada)
  // The back button has to close the dialog and leave the planner open.
  await ada.goBack()
  await dialog(ada).waitFor({ state: 'detached' })
  await expectNoBarriers(ada)

  const authorization = `Bearer ${await ada.evaluate(() => localStorage.getItem('auth_token'))}`
  const project = { id: crypto.randomUUID(), name: '2027 / 2028' }
  // The new version is made by a request of its own, with the token of the page, so the page
  // learns of it only through the reload.
  await ada.request.post('/v1/timetables/editor/versions', { headers: { authorization, school: '3' }, data: project })
  await ada.reload()
  await ada.getByRole('button', { name: /Schuljahr$/ }).click()
  await ada.getByText(project.name).waitFor()
  await expectNoBarriers(ada)
  await ada.getByText(project.name).click()
  // A version that was just made has nothing in it, and the page asks for the basic data before it
  // shows a plan.
  await ada.getByRole('heading', { name: 'Zuerst brauchen wir Ihre Stammdaten' }).waitFor()
  await expectNoBarriers(ada)
})
